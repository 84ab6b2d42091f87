// Which cell of the belt is chosen. The crafting window and taps on the world use its item.
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/HudControlsManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;

struct Belt : GameFixture {
  Belt() {
    Enter("Game");
    Play(0.2);
  }
  static void Carry(std::initializer_list<const char*> things) {
    items::IStorage& belt = *Get<items::ContainersFactory>().Belt();
    belt.Clear(true);
    int cell = 0;
    for (const char* const thing : things) {
      if (*thing) belt.Cells()[cell]->Put(Get<items::Items>().Get(thing), 1);
      ++cell;
    }
  }
  static void Tap(int cell) {
    Get<hud::UIHudBeltPanel>().Owner().Children()[cell]->Find<items::UIItemCell>()->OnClick();
  }
};

TEST_F(Belt, ChoosesWhatIsThere) {
  auto& belt = Get<hud::HudBeltManager>();
  Carry({"", "", "Log", "", "MetalHook"});
  EXPECT_EQ(belt.GetHookIndex(), 4);
  Tap(4);
  EXPECT_EQ(belt.GetSelectedItem(), "MetalHook");
  Tap(3);
  EXPECT_EQ(belt.GetSelectedItem(), "MetalHook");  // an empty cell can't be chosen
  Carry({"", "", "Log"});
  Tap(4);
  EXPECT_EQ(belt.GetSelectedItem(), "Log");
  EXPECT_EQ(belt.GetHookIndex(), -1);
}

TEST_F(Belt, ChoosesWhatWasMadeBehindAWindow) {
  auto& belt = Get<hud::HudBeltManager>();
  Carry({"Hook"});
  belt.Unlisten();
  belt.OnBelt(Get<items::Items>().Get("Axe"));
  Carry({"Hook", "Axe"});
  belt.Listen();
  EXPECT_EQ(belt.GetSelectedItem(), "Axe");

  Carry({"Hook", "Log", "Plank", "Rope", "Trash"});
  belt.Unlisten();
  belt.OnBelt(Get<items::Items>().Get("Axe"));  // the belt has no room for the axe
  belt.Listen();
  EXPECT_EQ(belt.GetSelectedItem(), "Log");
}

TEST_F(Belt, ShowsSwimmersWhatTheyTookOutOfABundle) {
  auto& belt = Get<hud::HudBeltManager>();
  Carry({"Hook"});
  Get<core::Swimming>().Fire(true);
  belt.Unlisten();
  Carry({"Hook", "Axe"});
  belt.Listen();
  const engine::Object& cell = *Get<hud::UIHudBeltPanel>().Owner().Children()[1];
  EXPECT_TRUE(cell.Child("Icon")->Find<engine::Image>()->IsEnabled());
}

TEST_F(Belt, MarksWhatTheHandHoldsAlsoAfterAWindow) {
  Carry({"Hook", "WoodenSpear"});
  Play(0.2);
  Get<core::SwitchToSlot>().Fire(1);
  const auto marked = [] { return Get<items::ContainersFactory>().Belt()->Selected(); };
  const items::Cell* const spear = Get<items::ContainersFactory>().Belt()->Cells()[1].get();
  EXPECT_EQ(marked(), spear);
  for (hud::IHud* const panel : {static_cast<hud::IHud*>(&Get<hud::HudBeltManager>()),
                                 static_cast<hud::IHud*>(&Get<hud::HudControlsManager>())})
    panel->Unlisten();
  marked()->Selected = false;  // as a choice in the backpack does
  Get<hud::HudBeltManager>().Listen();
  Get<hud::HudControlsManager>().Listen();
  EXPECT_EQ(marked(), spear);
}

}  // namespace
