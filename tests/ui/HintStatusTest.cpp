#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/items/ResultSlot.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace hint_status_test {

using namespace game;
using namespace game::ui;

struct Hints : TouchedScreen {
  static const engine::Label& Text(const engine::Component& view, const std::string& path) {
    return *view.Owner().At(path)->Find<engine::Label>();
  }
  bool IsOpen() const { return view.Owner().IsActive(); }
  items::IHintStatusView* Open(const std::string& uid, bool staysOpen = false) {
    return hints.Show(
        {540, 360}, uid, items::HintDirection::Above, items::HintType::Status, items::HintViewType::Base,
        [this] { ++closed; }, staysOpen);
  }

  OnLanguageChanged changed;
  const LanguageGroups& groups = engine::Asset<LanguageGroups>("LanguageGroups");
  PlainLocalizationData data = PlainLocalizationData::Load(groups);
  LanguageDetector language{data.Languages(), groups, changed};
  PlainLocalizationProvider provider{data, language, changed};
  LocalizationManager texts{provider};
  items::HintStatusView& view =
      Show<items::HintStatusView>(R"({"use": "Windows/HintView", "active": false})");
  items::HintWithButtonView& buttons =
      Show<items::HintWithButtonView>(R"({"use": "Windows/HintButtonView", "active": false})");
  items::HintStatusManager hints{view, buttons, texts};
  int closed = 0;
};

TEST_F(Hints, ABubbleLeavesByATapOrByItself) {
  EXPECT_EQ(Open("Hand"), &view);
  Play(0.3);
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Hand");
  EXPECT_EQ(Open("Hand"), nullptr);  // it shows already
  Play(4.6);
  EXPECT_TRUE(IsOpen());
  Play(0.5);
  EXPECT_FALSE(IsOpen());

  Open("Hand");
  Play(4);
  Open("Backpack");  // its five seconds begin now
  Play(4);
  EXPECT_TRUE(IsOpen());
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Back");
  Press({20, 20});
  Play(0.2);
  EXPECT_FALSE(IsOpen());
  Release({20, 20});
  EXPECT_EQ(closed, 2);  // the one that was replaced never closed

  Open("Hand", true);
  Play(0.3);
  Press({20, 20});
  Release({20, 20});
  Play(0.3);
  EXPECT_TRUE(IsOpen());
  hints.Close();
  EXPECT_FALSE(IsOpen());
}

TEST_F(Hints, ABubbleStaysOnTheScreen) {
  const engine::Rect& box = *view.Owner().At("Above/Box")->Find<engine::Rect>();
  for (const glm::vec2& place : {glm::vec2(10, 100), glm::vec2(1070, 100), glm::vec2(540, 715)}) {
    hints.Show(place, "Hand" + std::string(), items::HintDirection::Above, items::HintType::Status,
               items::HintViewType::Base, nullptr, false);
    Play(0.3);
    const glm::vec2 from = box.Owner().ToWorld({box.From(), 0}), to = box.Owner().ToWorld({box.To(), 0});
    EXPECT_GE(from.x, -0.1f);
    EXPECT_LE(to.x, 1080.1f);
    EXPECT_LE(to.y, 720.1f);
    hints.Close();
  }
}

TEST_F(Hints, ATapOnAnObjectOpensItsOwn) {
  const items::Items& items = engine::Asset<items::Items>("Items");
  auto& slot =
      Show<items::UIUpgradableResultSlot>(R"({"use": "Widgets/ResultSlot", "HintStatusComponent": {}})");
  auto& hint = *slot.Owner().Find<items::HintStatusComponent>();
  hint.Inject(&hints);
  slot.Set(items.Get("Coconut"), 5, false, 2);
  Press({540, 360});
  Release({540, 360});
  Play(0.3);
  EXPECT_TRUE(hint.IShowNow);
  EXPECT_EQ(Text(view, "Above/Box/Header").GetText(), "Coconut");
  slot.Owner().SetActive(false);
  EXPECT_FALSE(IsOpen());
  EXPECT_FALSE(hint.IShowNow);
}

TEST_F(Hints, SomeOfferWhatHelps) {
  auto& icon =
      Show<items::HintStatusComponent>(R"({"use": "Controls/IconButton", "HintStatusComponent": {}})");
  icon.Inject(&hints);
  int used = 0;
  bool hasFood = true;
  icon.SetHintWithButton(
      "Hunger", "HungerLow", [&] { ++used; },
      [&](items::HintStatusDataBase& data) {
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
  Play(0.4);  // nobody hurries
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
