/*
 * Opens hint bubbles on an offscreen canvas and checks when they close, where they stand and what
 * their button offers. Real views are built from templates and handed to one manager; the tests
 * then press, release and let frames pass. The manager is called directly at first, later through
 * components that open a bubble of their own. Bubbles need some frames to appear or leave after a
 * tap, hence the short Play calls, while Close and hiding the owner work at once.
 */
#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/ui/Install.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace hint_status_test {

using namespace game;
using namespace game::items;

struct Hints : TouchedScreen {
  // Both views exist by now, because members are built before this body; the manager comes last
  // since it is given both of them.
  Hints() {
    ui::InstallUi(run);
    run.BindInstance(engine::Asset<DescriptionBase>("DescriptionBase"));
    hints = MadeIn<HintStatusManager>(run, view, buttons);
  }
  ~Hints() override { engine::World::Clear(true); }  // the views go before `hints`, which they use
  static const engine::Label& Text(const engine::Component& view, const std::string& path) {
    return *view.Owner().At(path)->Find<engine::Label>();
  }
  bool IsOpen() const { return view.Owner().IsActive(); }
  // Answers with the view that shows the bubble, or null when the same one is open already.
  // `closed` counts the bubbles that ended by the callback.
  IHintStatusView* Open(const std::string& uid, bool staysOpen = false) {
    return hints->Show(
        {540, 360}, uid, HintDirection::Above, HintType::Status, HintViewType::Base, [this] { ++closed; },
        staysOpen);
  }

  engine::Container run;
  HintStatusView& view = Show<HintStatusView>(R"({"use": "Windows/HintView", "active": false})");
  HintWithButtonView& buttons =
      Show<HintWithButtonView>(R"({"use": "Windows/HintButtonView", "active": false})");
  engine::Owned<HintStatusManager> hints;
  int closed = 0;
};

TEST_F(Hints, ABubbleLeavesByATapOrByItself) {
  EXPECT_EQ(Open("Hand"), &view);
  Play(0.3);
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Hand");
  EXPECT_EQ(Open("Hand"), nullptr);  // this bubble is open already
  // With the 0.3 seconds before, 4.9 have passed, just under the five a bubble lasts; the next
  // half second goes beyond.
  Play(4.6);
  EXPECT_TRUE(IsOpen());
  Play(0.5);
  EXPECT_FALSE(IsOpen());

  Open("Hand");
  Play(4);
  Open("Backpack");  // the new bubble's five seconds begin now
  Play(4);
  EXPECT_TRUE(IsOpen());
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Back");
  Press({20, 20});
  // The finger is still down here: the press closes the bubble, not the release.
  Play(0.2);
  EXPECT_FALSE(IsOpen());
  Release({20, 20});
  EXPECT_EQ(closed, 2);  // the replaced bubble never closed

  // A bubble that stays open ignores the tap that closed the last one; it takes Close to end it.
  Open("Hand", true);
  Play(0.3);
  Press({20, 20});
  Release({20, 20});
  Play(0.3);
  EXPECT_TRUE(IsOpen());
  hints->Close();
  EXPECT_FALSE(IsOpen());
}

TEST_F(Hints, ABubbleStaysOnTheScreen) {
  const engine::Rect& box = *view.Owner().At("Above/Box")->Find<engine::Rect>();
  // Points near the left, the right and the far vertical edge. A bubble centred there would stick
  // out, so the box has to be shifted or turned inwards.
  for (const glm::vec2& place : {glm::vec2(10, 100), glm::vec2(1070, 100), glm::vec2(540, 715)}) {
    hints->Show(place, "Hand" + std::string(), HintDirection::Above, HintType::Status, HintViewType::Base,
                nullptr, false);
    Play(0.3);
    // The corners of the box are turned into screen points; the checks below leave a tenth of a
    // point for rounding.
    const glm::vec2 from = box.Owner().ToWorld({box.From(), 0}), to = box.Owner().ToWorld({box.To(), 0});
    EXPECT_GE(from.x, -0.1f);
    EXPECT_LE(to.x, 1080.1f);
    EXPECT_LE(to.y, 720.1f);
    // Without this the next round would ask for a bubble that is already open and get none.
    hints->Close();
  }
}

TEST_F(Hints, ATapOnAnObjectOpensItsOwn) {
  const Items& items = engine::Asset<Items>("Items");
  auto& slot = Show<UIUpgradableResultSlot>(R"({"use": "Widgets/ResultSlot", "HintStatusComponent": {}})");
  auto& hint = *slot.Owner().Find<HintStatusComponent>();
  hint.Inject(hints.get());
  slot.Set(items.Get("Coconut"), 5, false, 2);
  // Show puts the slot at the middle of the screen by default, which is where the finger goes.
  Press({540, 360});
  Release({540, 360});
  Play(0.3);
  EXPECT_TRUE(hint.IShowNow);
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Coconut");
  // Hiding the slot takes its bubble along, without a frame in between.
  slot.Owner().SetActive(false);
  EXPECT_FALSE(IsOpen());
  EXPECT_FALSE(hint.IShowNow);
}

TEST_F(Hints, SomeOfferWhatHelps) {
  auto& icon = Show<HintStatusComponent>(R"({"use": "Controls/IconButton", "HintStatusComponent": {}})");
  icon.Inject(hints.get());
  int used = 0;
  bool hasFood = true;
  // The last function fills in the button when the bubble opens, not here, so a change of
  // `hasFood` shows at the next click: with food the sprite's button, without it the film.
  icon.SetHintWithButton(
      "Hunger", "HungerLow", [&] { ++used; },
      [&](HintStatusDataBase& data) {
        data.ButtonIcon = hasFood ? engine::FindSprite("coconuts") : nullptr;
        data.IsVideoButton = !hasFood;
      });
  const engine::Object& row = *buttons.Owner().At("Above/Box/Buttons");
  icon.ClickForButton();
  Play(0.3);
  EXPECT_TRUE(row.Child("Item")->IsActive());
  EXPECT_FALSE(row.Child("Paid")->IsActive());
  const glm::vec2 button = row.Child("Item")->Find<engine::Rect>()->Middle();
  Press(button);
  // Longer than a tap elsewhere needs to close a bubble; on the button the bubble has to wait for
  // the release, or the action would be lost.
  Play(0.4);  // a slow press
  Release(button);
  EXPECT_EQ(used, 1);
  Play(0.3);
  EXPECT_FALSE(buttons.Owner().IsActive());

  hasFood = false;
  icon.ClickForButton();
  Play(0.3);
  EXPECT_FALSE(row.Child("Item")->IsActive());
  EXPECT_TRUE(row.At("Paid/Film")->IsActive());
  EXPECT_EQ(Text(buttons, "Above/Box/Buttons/Paid/Film/Label").GetText(), "FILM FOR RELIEF");
}

}  // namespace hint_status_test
