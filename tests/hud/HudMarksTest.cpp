// Marks on the play screen over places of the world, and the photo mode's camera.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/hud/HudButton.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/hud/StationWork.hpp"
#include "game/player/Movement.hpp"
#include "game/quests/InteractableTutorial.hpp"
#include "game/stations/StationInstance.hpp"
#include "tests/startup/GameFixture.hpp"

namespace hud_marks_test {

using namespace game;
using namespace game::hud;

struct HudMarks : GameFixture {
  HudMarks() {
    Enter("Game");
    Play(0.2);
  }
  static std::shared_ptr<Marker> Mark(const std::string& uid, float ahead, Marker marker) {
    const engine::Object& eyes = engine::Camera::Main()->Owner();
    marker.Uid = uid;
    marker.Position = eyes.Position() + eyes.Forward() * ahead;
    const auto shared = std::make_shared<Marker>(marker);
    Get<ListenMarker>().Fire(shared);
    return shared;
  }
  static std::string Shown() {
    Play(0.1);
    std::string shown;
    for (const auto* const panel : Get<UIHudMarkerView>().Owner().FindAllBelow<UIMarkerPanel>())
      shown += panel->Source()->Uid + " ";
    return shown;
  }
};

TEST_F(HudMarks, TellWhatIsNearAndWhatWaitsFarAway) {
  int taps = 0;
  const auto box = Mark("Box", 3, {.DrawDistance = 5, .Less = true, .OnClick = [&] { ++taps; }});
  Mark("Box", 3, {.DrawDistance = 5, .Less = true});  // a second mark with this uid isn't shown
  Mark("FarBox", 8, {.DrawDistance = 5, .Less = true});
  Mark("Island", 80, {.DrawDistance = 20});
  Mark("NearIsland", 8, {.DrawDistance = 20});
  Mark("Behind", -3, {.DrawDistance = 5, .Less = true});
  Mark("Hidden", 3, {.DrawDistance = 5, .Less = true, .Hide = true});
  Mark("Spider", 4, {.Icon = Get<enemies::EnemyModels>().GetAll().front().MarkerIcon});
  const auto shark = Mark("Shark", -8, {.DrawDistance = 5, .IsAlwaysVisible = true});
  EXPECT_EQ(Shown(), "Box Island Spider Shark ");
  Get<UnlistenMarker>().Fire(shark);
  Get<UIHudMarkerView>().Owner().FindBelow<ui::UISimpleButton>()->Click();
  EXPECT_EQ(taps, 1);

  Get<UIHudMarkerView>().SelectMarker("Behi", true);
  EXPECT_EQ(Shown(), "Box Island Behind Spider ");
  Get<UIHudMarkerView>().SelectMarker("Behi", false);
  Get<core::SharkAttacked>().Fire(true);
  EXPECT_EQ(Shown(), "Spider ");
  Get<core::SharkAttacked>().Fire(false);
  Get<UnlistenMarker>().Fire(box);
  EXPECT_EQ(Shown(), "Island Spider ");
}

TEST_F(HudMarks, KeepClearOfTheStatesAndOfWalls) {
  const engine::Camera& camera = *engine::Camera::Main();
  const auto states = Mark("States", 3, {.DrawDistance = 5, .Less = true, .IsHiddenByWalls = true});
  states->Position = camera.ToWorld({60, engine::Window::Size().y - 60, 3});
  const auto island = Mark("Island", 80, {.DrawDistance = 20, .IsHiddenByWalls = true});
  Mark("Guide", 80, {.DrawDistance = 20});
  EXPECT_EQ(Shown(), "Island Guide ");
  Get<UIHudMarkerView>().SelectMarker("States", true);
  EXPECT_EQ(Shown(), "States Island Guide ");
  for (const auto* const panel : Get<UIHudMarkerView>().Owner().FindAllBelow<UIMarkerPanel>())
    for (const auto* const vital : Get<UIHudStatusBar>().Owner().FindAllBelow<UIStatus>())
      EXPECT_FALSE(vital->Owner().Find<engine::Rect>()->Contains(panel->Owner().Position()));

  engine::Object& wall = engine::Object::Make("Wall");
  wall.SetLayer(engine::LayerNumber("Wall"));
  wall.Add<engine::BoxCollider>().SetSize({6, 6, 0.1f});
  wall.SetPosition(camera.Owner().Position() + camera.Owner().Forward());
  wall.SetRotation(camera.Owner().Rotation());
  Play(0.3);
  EXPECT_EQ(Shown(), "States Guide ");
}

TEST_F(HudMarks, StepAsideFromButtons) {
  engine::Input::SetByTouch(true);
  Play(0.1);
  const auto buttons = Get<UIHudControlsPanel>().Owner().FindAllBelow<HudButtonView>();
  ASSERT_GT(buttons.size(), 3u);
  const auto sign = Mark("Sign", 3, {.DrawDistance = 5, .Less = true});
  engine::Object& radar = engine::Object::Make("Radar");
  const engine::Object& card = Get<StoryMarkerController>()
                                   .Create(
                                       "Radar", [] {}, radar)
                                   .Owner();
  const auto cornerOfCardAt = [&](const glm::vec3& place) {
    radar.SetPosition(engine::Camera::Main()->ToWorld({place.x, place.y, 1}));
    Get<StoryMarkerController>().Show(*card.Find<StoryMarkerView>());
    return card.ToWorld({card.Find<engine::Rect>()->To(), 0});
  };
  for (const auto* const vital : Get<UIHudStatusBar>().Owner().FindAllBelow<UIStatus>())
    EXPECT_LT(cornerOfCardAt(vital->Owner().Position()).y, vital->Owner().Position().y);
  for (const auto* const button : buttons) {
    const glm::vec3 place = button->Owner().Position();
    EXPECT_LT(cornerOfCardAt(place).x, place.x);
    sign->Position = engine::Camera::Main()->ToWorld({place.x, place.y, 3});
    EXPECT_EQ(Shown(), "Sign ");
    const auto* const panel = Get<UIHudMarkerView>().Owner().FindBelow<UIMarkerPanel>();
    for (const auto* const other : buttons)
      EXPECT_FALSE(other->Owner().Find<engine::Rect>()->Contains(panel->Owner().Position()));
  }
}

TEST_F(HudMarks, APhotoShowsNoSigns) {
  Get<construction::NewBuildProxyBuilder>().Build({.Uid = "Campfire", .Position = {1.5f, 0.1f, 1.5f}});
  engine::Object& box = engine::Object::Make("Box");
  box.SetPosition(engine::Camera::Main()->Owner().Position() + engine::Camera::Main()->Owner().Forward());
  Get<SceneMarkerSystem>().Add({.Root = box, .LayerPoint = box.Position()}, true, 0.3f);
  Play(1);
  Get<ui::WindowsController>().Window<PhotoModeManager>().Fire();
  Play(0.1);
  std::vector<const engine::Component*> signs;
  for (const auto* const sign : engine::World::FindAll<AbstractSpriteMarker>()) {
    std::ranges::copy(sign->Owner().FindAllBelow<engine::WorldSprite>(), std::back_inserter(signs));
    std::ranges::copy(sign->Owner().FindAllBelow<engine::Canvas>(), std::back_inserter(signs));
  }
  EXPECT_GT(signs.size(), 2u);
  for (const engine::Component* const sign : signs)
    EXPECT_FALSE(engine::Camera::Main()->Layers.Has(sign->Owner().Layer())) << sign->Owner().Name();
}

TEST_F(HudMarks, ATutorialKeepsOneInSightUntilItIsPressed) {
  Mark("Chest", 3, {.SupportUid = "Chest", .DrawDistance = 5, .Less = true, .Pulses = [] { return false; }});
  Play(0.1);
  Get<quests::RegisterTutorialStep>().Fire("Tutorial", {{.MainSteps = {{"Main.Hud", "Chest"}}}});
  Play(0.1);
  const engine::Object& face = Get<UIHudMarkerView>().Owner().FindBelow<ui::UISimpleButton>()->Owner();
  EXPECT_TRUE(face.FindAbove<UIMarkerPanel>()->IsSelected());
  for (const bool isDown : {true, false}) {
    engine::Input::PressFinger(0, face.Find<engine::Rect>()->Middle(), isDown);
    Play(0.1);
  }
  EXPECT_FALSE(face.FindAbove<UIMarkerPanel>()->IsSelected());
}

TEST_F(HudMarks, BubblesTellHowFarTheWorkOfStationsIs) {
  const core::Ticks second = engine::clock::kTicksPerSecond, now = engine::clock::Local();
  const struct {
    const char* type;
    std::map<std::string, std::int64_t> entries;
    const char* time;  // "none": the station does nothing
    float part;
  } cases[] = {
      {"Campfire", {{"Recipie", -1}}, "none", 0},
      {"Campfire", {{"Recipie", 9}}, "none", 0},
      {"Campfire",
       {{"Recipie", 1}, {"Duration1", 100 * second}, {"Timestamp1", now - 25 * second}},
       "01:15",
       0.25f},
      {"Campfire", {{"Recipie", 1}, {"Duration1", 100 * second}, {"Timestamp1", now - 100 * second}}, "", 1},
      {"NetForCatching", {{"Duration", 30 * second}, {"Timestamp", 7200 * second}}, "00:30", 1 - 30 / 7200.f},
      {"LotteryBox", {{"Timestamp", now}, {"Duration", 4000 * second}}, "01:06:40", 0}};
  for (const auto& [type, entries, time, part] : cases) {
    const auto station = engine::Scenes::Services().New<stations::StationInstance>();
    station->Type = Get<stations::Stations>().Find(type);
    for (const auto& entry : station->Type->Entries)
      station->Data.push_back(std::make_shared<save::LongEntry>(entry));
    for (const auto& [key, value] : entries) station->Find(key)->Value = value;
    const auto work = StationWork::Of(*station);
    EXPECT_EQ(work ? work->Time : "none", time) << type;
    if (work) EXPECT_NEAR(work->Part, part, 0.001f) << type;
  }
}

TEST_F(HudMarks, BubblesOfWorkAreSeenFromAfarAtHome) {
  const auto at = [](const char* type, core::Ticks length) {
    auto station = engine::Scenes::Services().New<stations::StationInstance>();
    station->Type = Get<stations::Stations>().Find(type);
    for (const char* const key : {"Duration", "Timestamp"})
      station->Data.push_back(std::make_shared<save::LongEntry>(save::LongEntry{key, length}));
    return station;
  };
  const auto net = at("NetForCatching", 0), box = at("LotteryBox", 0);
  const auto idle = engine::Scenes::Services().New<stations::StationInstance>();
  idle->Type = net->Type;
  Mark("Net", 30, {.DrawDistance = 5, .Less = true, .Station = *net});
  Mark("Idle", 30, {.DrawDistance = 5, .Less = true, .Station = *idle});
  Mark("Ripe", 30, {.DrawDistance = 5, .Less = true, .Station = *net, .IsGrower = true});
  Mark("Box", 30, {.DrawDistance = 5, .Less = true, .Station = *box});
  core::Lessons::IS_END_RADAR_QUEST = false;
  EXPECT_EQ(Shown(), "Net ");
  core::Lessons::IS_END_RADAR_QUEST = true;
  EXPECT_EQ(Shown(), "Net Box ");
  core::kPlayerPosition.Own(Get<core::ObserverManager>())->SetValue(core::PositionType::Island);
  EXPECT_EQ(Shown(), "");
}

TEST_F(HudMarks, ThePhotoCameraStaysAboveTheSea) {
  auto& camera = Get<PhotoCamera>();
  const engine::Camera* const eyes = engine::Camera::Main();
  Get<ui::WindowsController>().Window<PhotoModeManager>().Fire();
  Play(0.1);
  EXPECT_NE(engine::Camera::Main(), eyes);
  camera.Tilt(-90);
  EXPECT_EQ(camera.Angles().x, 2);
  camera.Approach(50);
  EXPECT_EQ(camera.Distance(), 1);
  EXPECT_EQ(camera.Angles().x, 14);
  camera.Approach(-50);
  camera.Tilt(200);
  EXPECT_EQ(camera.Distance(), 30);
  EXPECT_EQ(camera.Angles().x, 90);
  Get<core::OnBackFull>().Fire();
  Play(0.1);
  EXPECT_EQ(engine::Camera::Main(), eyes);
}

TEST_F(HudMarks, APictureThatCannotBeWrittenIsTold) {
  const auto shoot = [] {
    Get<UIPhotoModeView>().Owner().At("Controls/Shoot")->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  };
  Get<ui::WindowsController>().Window<PhotoModeManager>().Fire();
  Play(0.1);
  engine::files::Write(engine::files::Saved() / "dove.jpg" / "in the way", "");
  shoot();
  EXPECT_FALSE(Get<TwoButtonView>().Owner().IsActive());
  EXPECT_NE(Get<UIPhotoModeView>().Owner().At("Controls/Trouble")->Find<engine::Label>()->GetText(), "");
  std::filesystem::remove_all(engine::files::Saved() / "dove.jpg");
  shoot();
  EXPECT_TRUE(Get<TwoButtonView>().Owner().IsActive());
  EXPECT_FALSE(engine::Bitmap::Decode(*engine::files::Read(engine::files::Saved() / "dove.jpg")).IsEmpty());
}

}  // namespace hud_marks_test
