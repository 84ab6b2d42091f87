// When the status bar shows numbers, and that it comes back from windows that borrow it.
#include "game/hud/HealthManager.hpp"
#include "game/windows/BackpackManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;

struct StatusBar : GameFixture {
  StatusBar() {
    Enter("Game");
    Play(0.2);
  }
  // Only visible labels are read, each followed by a space, so "49 " means the current number
  // alone and "49 100 " means both.
  static std::string Numbers() {
    std::string numbers;
    const engine::Object& thirst = *Get<hud::UIHudStatusBar>().Owner().At("State/Statuses/Thirst/Amount");
    for (const char* const name : {"Current", "Max"})
      if (thirst.Child(name)->IsActive())
        numbers += thirst.Child(name)->Find<engine::Label>()->GetText() + " ";
    return numbers;
  }
};

TEST_F(StatusBar, AreCountedWhenTheyAreLowAndInWindows) {
  player::Status& thirst = Get<player::PlayerStatus>().Thirst;
  // 50 isn't low yet, 49 is. The backpack and crafting show both numbers at any value, the map
  // doesn't. The cases share one bar, so the last also shows that numbers are hidden again after
  // crafting.
  const struct {
    int value;
    core::ScreenState screen;
    const char* numbers;
  } cases[] = {{50, core::ScreenState::None, ""},
               {49, core::ScreenState::None, "49 "},
               {49, core::ScreenState::Backpack, "49 100 "},
               {80, core::ScreenState::Crafting, "80 100 "},
               {80, core::ScreenState::Map, ""}};
  for (const auto& each : cases) {
    thirst.Value = each.value;
    Get<core::ScreenStateChange>().Fire(each.screen);
    Play(0.2);
    EXPECT_EQ(Numbers(), each.numbers) << each.value;
  }
}

TEST_F(StatusBar, ComesBackFromTheWindowThatBorrowedIt) {
  const engine::Object& bar = Get<hud::UIHudStatusBar>().Owner();
  // The parent is remembered because borrowing is seen by it: the window hangs the bar under
  // itself, and going back must return it to the same parent, still active.
  const engine::Object* const playScreen = bar.Parent();
  Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
  Play(0.5);
  EXPECT_NE(bar.Parent(), playScreen);
  Get<core::OnBack>().Fire();
  Play(0.5);
  EXPECT_EQ(bar.Parent(), playScreen);
  EXPECT_TRUE(bar.IsActive());
}

}  // namespace
