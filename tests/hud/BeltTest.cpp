// The belt's choice, which the crafting window and the taps on the world ask for.
#include "engine/input/Input.hpp"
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
    Play(1);  // the arms change what they hold
  }
  static void Press(const char* key) {
    engine::Input::PressKey(key, true);
    Play(0.04);
    engine::Input::PressKey(key, false);
    Play(1);
  }
};

TEST_F(Belt, TheNumberKeysTakeWhatIsThereInHand) {
  auto& belt = Get<hud::HudBeltManager>();
  const auto held = [] { return Get<player::ArmsDrawer>().CurrentUse(); };
  Carry({"Axe", "Hook", "StartBackpack"});
  EXPECT_EQ(belt.GetHookIndex(), 1);
  Press("2");
  EXPECT_EQ(held(), "Hook");
  EXPECT_EQ(belt.GetSelectedItem(), "Hook");
  Press("3");
  EXPECT_EQ(held(), "Hook");          // what is worn is nothing for the hand
  Get<core::SwitchToSlot>().Fire(0);  // as a tap on the cell does
  Play(1);
  EXPECT_EQ(held(), "Axe");
  Carry({"", "", "StartBackpack"});
  EXPECT_EQ(belt.GetHookIndex(), -1);
  EXPECT_EQ(belt.GetSelectedItem(), "");
}

TEST_F(Belt, TakesInHandWhatWasMadeBehindAWindow) {
  const auto makeAxeWhileCarrying = [](std::initializer_list<const char*> before,
                                       std::initializer_list<const char*> after) {
    auto& belt = Get<hud::HudBeltManager>();
    auto& controls = Get<hud::HudControlsManager>();
    Carry(before);
    belt.Unlisten();
    controls.Unlisten();
    belt.OnBelt(Get<items::Items>().Get("Axe"));
    Carry(after);
    controls.Listen();
    belt.Listen();
    return belt.GetSelectedItem();
  };
  EXPECT_EQ(makeAxeWhileCarrying({"Hook"}, {"Hook", "Axe"}), "Axe");
  const auto full = {"Hook", "Log", "Plank", "Rope", "Trash"};
  EXPECT_EQ(makeAxeWhileCarrying(full, full), "Log");  // the second cell is still the one in hand
}

}  // namespace
