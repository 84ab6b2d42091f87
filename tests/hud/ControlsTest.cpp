// Where the map button leads, and what thumbs, keys and the mouse do on the play screen.
#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "engine/input/Input.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/Lessons.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/MapButton.hpp"
#include "game/windows/BackpackManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;

struct MapButton : GameFixture {
  MapButton() {
    Enter("Game");
    Play(0.2);
    Get<core::GoHomeDove>().Listen(this, &MapButton::OnHome);
    Get<bundles::OpenMap>().Listen(this, &MapButton::OnMap);
  }
  ~MapButton() override { engine::AnySignal::Forget(static_cast<MapButton*>(this), sizeof(MapButton)); }
  void OnHome() { way = "home"; }
  void OnMap(bundles::StartLoadingCondition) { way = "map"; }

  std::string Press() {
    Get<ui::WindowsController>().CloseAllWindows();
    way = "nowhere";
    Get<hud::MapButton>().Press();
    return way;
  }

  std::string way;
};

TEST_F(MapButton, LeadsToTheMapWithARadarAndHomeFromAnIsland) {
  core::Lessons::TutorialDone = true;
  EXPECT_EQ(Press(), "nowhere");
  construction::NewBuildValue radar;
  radar.Uid = "Radar";
  radar.Position = {1.5f, 0.1f, 1.5f};
  Get<construction::NewBuildProxyBuilder>().Build(radar);
  EXPECT_EQ(Press(), "map");

  Get<core::SharkAttacked>().Fire(true);
  EXPECT_EQ(Press(), "nowhere");
  Get<core::SharkAttacked>().Fire(false);
  core::Lessons::TutorialDone = false;
  EXPECT_EQ(Press(), "nowhere");
  core::Lessons::TutorialDone = true;

  Get<map::PlayerPositionManager>().VisitIsland({1, 2});
  for (const bool isTaught : {false, true}) {
    core::Lessons::TutorialDone = isTaught;
    EXPECT_EQ(Press(), "home");
  }
  Get<core::BunkerStart>().Fire(true, "");
  EXPECT_EQ(Press(), "nowhere");
  Get<core::BunkerStart>().Fire(false, "");
  Get<map::PlayerPositionManager>().VisitRemoteDove(1);
  EXPECT_EQ(Press(), "map");
  Get<map::RemoteDoveFree>().Fire(true);
  EXPECT_EQ(Press(), "nowhere");  // a window asks whether to leave
}

TEST_F(MapButton, FlashesOnlyWhenItLeadsSomewhere) {
  const engine::Object& mark = *engine::World::FindByName("Map(Clone)")->Child("Mark");
  Get<hud::MapButton>().SetFlashing(true);
  Play(0.1);
  EXPECT_FALSE(mark.IsActive());
  Get<map::PlayerPositionManager>().VisitIsland({1, 2});
  Play(0.1);
  EXPECT_TRUE(mark.IsActive());
}

struct PlayScreen : GameFixture {
  ~PlayScreen() override { engine::Input::SetByTouch(false); }
  static bool CanBeTouched(const char* control) {
    const engine::Object& object = *Get<hud::UIHudControlsPanel>().Owner().At(control);
    return object.Find<engine::Group>()->TakesPointer;
  }
};

TEST_F(PlayScreen, HasRoomForThumbsOnlyWhileTheyAreUsed) {
  Enter("Game");
  Play(0.2);
  const engine::Object& screen = Get<hud::HudPanelView>().Owner();
  const float small = screen.LocalScale().x;
  EXPECT_LT(small, 1);
  EXPECT_FALSE(CanBeTouched("Action1"));
  engine::Input::SetByTouch(true);
  Play(0.1);
  EXPECT_EQ(screen.LocalScale().x, 1);
  EXPECT_TRUE(CanBeTouched("Action1"));
  engine::Input::SetByTouch(false);
  Play(0.1);
  EXPECT_EQ(screen.LocalScale().x, small);
}

TEST_F(PlayScreen, HasNoKeyOnTwoButtons) {
  Enter("Game");
  engine::Scenes::RunServices().Get<engine::KeyboardChanged>().Fire();  // before most buttons are seen
  const auto check = [] {
    Play(0.2);
    std::map<std::string, std::string> buttons;
    for (const ui::KeyLabel* const label : engine::World::FindAll<ui::KeyLabel>()) {
      const std::string& button = label->Owner().Parent()->Parent()->Name();
      const auto [other, isNew] = buttons.emplace(label->Key(), button);
      EXPECT_TRUE(isNew) << label->Key() << " is on " << button << " and " << other->second;
    }
  };
  check();
  Get<construction::InitReplace>().Fire();
  check();
  std::set<std::string> keys;  // also those of hidden buttons
  for (const auto* const button : engine::World::FindAll<hud::HudButtonView>(engine::Search::InactiveToo))
    EXPECT_TRUE(keys.insert(button->Key()).second) << button->Owner().Name() << " has the key of another";
}

TEST_F(PlayScreen, FreesTheMouseWithAltAlone) {
  Enter("Game");
  Play(0.2);
  const auto press = [](const char* key, bool down) {
    engine::Input::PressKey(key, down);
    Play(0.04);
    return engine::Window::IsMouseCaptured();
  };
  ASSERT_TRUE(engine::Window::IsMouseCaptured());
  const engine::Object& hint = *engine::World::FindByName("StatusBar(Clone)")->At("Shop/Open/Key");
  EXPECT_EQ(hint.Find<engine::Group>()->Alpha, 1) << "the shop tells how to get there";
  EXPECT_FALSE(press("Left Alt", true)) << "before it is let go";
  EXPECT_EQ(hint.Find<engine::Group>()->Alpha, 0);
  EXPECT_FALSE(press("Left Alt", false));
  EXPECT_FALSE(press("Left Alt", true));
  EXPECT_TRUE(press("Left Alt", false));
  for (const char* const other : {"Tab", "Left Shift"}) {
    EXPECT_FALSE(press("Left Alt", true));
    EXPECT_TRUE(press(other, true)) << other;
    EXPECT_TRUE(press(other, false));
    EXPECT_TRUE(press("Left Alt", false));
  }

  // The game may miss that Alt was let go, when another program takes the key.
  press("Left Alt", true);
  EXPECT_FALSE(press("W", true) || press("W", false)) << "who needs the buttons may walk";
  const auto click = [](const engine::Object& control) {
    for (const bool down : {true, false}) {
      engine::Input::PressFinger(0, control.Find<engine::Rect>()->Middle(), down);
      Play(0.04);
    }
    return engine::Window::IsMouseCaptured();
  };
  auto& controls = Get<hud::UIHudControlsPanel>();
  EXPECT_FALSE(click(*controls.RoomForButtons().Child("Map(Clone)")));
  EXPECT_TRUE(click(controls.LookTouchpad().Owner()));
  EXPECT_TRUE(press("Left Alt", false));

  press("Left Alt", true);
  Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
  Play(0.1);
  auto& focused = engine::Scenes::RunServices().Get<engine::AppFocused>();
  for (const bool isFocused : {false, true}) focused.Fire(isFocused);
  EXPECT_FALSE(engine::Window::IsMouseCaptured()) << "the open window needs it";
}

}  // namespace
