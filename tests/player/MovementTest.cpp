#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/Install.hpp"
#include "game/core/Install.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/LevelManager.hpp"
#include "game/hud/Install.hpp"
#include "game/player/Install.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/ScreenShaking.hpp"
#include "game/ui/Install.hpp"

namespace movement_test {

using namespace game;
using player::Movement;
using player::MovementController;

/// A floor of 4 x 4 metres in a still sea, half a metre above it.
struct PlayersBody : testing::Test {
  PlayersBody() {
    engine::clock::Detach(engine::clock::kUnixEpoch);
    core::InstallCore(scene);
    core::InstallCoreOfScene(scene);
    ui::InstallUi(scene);
    hud::InstallHudOfScene(scene);
    construction::InstallConstructionOfScene(scene);
    player::InstallPlayerOfScene(scene);
    scene.Bind<MovementController>();
    Stand("Foundation", {0, -0.1f, 0}, {4, 0.2f, 4});
    auto& sea = engine::Object::Make("Sea").Add<engine::Water>();
    sea.Owner().SetPosition({0, -0.5f, 0});
    sea.Waves = 0;
    body = engine::Instantiate(scene, *engine::FindTemplate("Player/Player")).Find<Movement>();
    body->SetPosition({0, 1, 0});
    Wait(0.5);
  }
  ~PlayersBody() override {
    engine::World::Clear();
    engine::LastingValue::ResetAll();
    engine::clock::Reset();
    Joys() = {};
  }

  static engine::Object& Stand(const char* layer, const glm::vec3& position, const glm::vec3& size) {
    engine::Object& object = engine::Object::Make(layer);
    object.SetLayer(engine::LayerNumber(layer));
    object.SetPosition(position);
    object.Add<engine::BoxCollider>().SetSize(size);
    return object;
  }
  void Wait(double seconds) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
      engine::clock::Advance(1 / 60.0);
      engine::World::FrameCallbacks();
      engine::World::LateFrameCallbacks();
      Controller().LateStep();
    }
  }
  void Walk(float straight, double seconds) {
    Joys().Straight.Set(straight);
    Wait(seconds);
    Joys().Straight.Set(0);
  }
  MovementController& Controller() { return scene.Get<MovementController>(); }
  ui::JoysPlayer& Joys() { return scene.Get<ui::JoysPlayerSettings>().Joys(); }
  const glm::vec3& At() const { return body->Position(); }

  void OnCharacteristic(std::string state) { told += state + " "; }
  void OnReset() { told += "reset "; }
  void OnBelt(bool hidden) { told += hidden ? "no belt " : "belt "; }
  void OnSwim(bool swims) { told += swims ? "swims " : "walks "; }
  void OnAlert(std::string) { told += "alert "; }
  void OnNoAlert(core::AlertTypes) { told += "no alert "; }
  void OnStatistic(std::string key, double value) { swum += key == "player.swimDistance" ? value : 0; }

  engine::Container scene;
  engine::Ref<Movement> body;
  std::string told;
  double swum = 0;
};

TEST_F(PlayersBody, LeadsIntoTheWaterAndOutAgain) {
  scene.Get<core::CharacteristicChanged>().Listen(this, &PlayersBody::OnCharacteristic);
  scene.Get<construction::ResetReplace>().Listen(this, &PlayersBody::OnReset);
  scene.Get<core::HideBeltBar>().Listen(this, &PlayersBody::OnBelt);
  scene.Get<core::Swimming>().Listen(this, &PlayersBody::OnSwim);
  scene.Get<core::AlertsShow>().Listen(this, &PlayersBody::OnAlert);
  scene.Get<core::StatisticsAdd>().Listen(this, &PlayersBody::OnStatistic);
  core::Lessons::TutorialDone = true;
  EXPECT_NEAR(At().y, 0.81f, 0.02f);
  EXPECT_FALSE(Controller().IsSwim());

  Walk(1, 3);
  Wait(3);
  EXPECT_EQ(std::exchange(told, ""), "Swimming.on reset no belt swims alert ");
  EXPECT_TRUE(Controller().IsSwimOrJumpFromSwim());
  EXPECT_NEAR(At().y, -0.7f, 0.03f);
  EXPECT_GT(At().z, 3);
  EXPECT_NEAR(swum, At().z - 2.3f, 1.5f);

  for (const float turn : {0.f, 40.f, -40.f}) {  // also at a slant
    SCOPED_TRACE(turn);
    Controller().SetPosition({0, -0.6f, 3});
    told = "";
    body->Yaw(180 + turn, 360);
    Walk(1, 1.2);
    EXPECT_NEAR(At().y, 0.81f, 0.02f);
    EXPECT_EQ(told, "Swimming.off belt walks ");
    body->Yaw(-180 - turn, 360);
    Controller().SetPosition({0, -0.6f, 3});
    Wait(0.1);
  }

  scene.Get<core::AlertsHide>().Listen(this, &PlayersBody::OnNoAlert);
  core::kPlayerPosition.Own(scene.Get<core::ObserverManager>())->SetValue(core::PositionType::Island);
  told = "";
  Controller().SetPosition({0, 1, 0});  // ashore
  Wait(0.1);
  EXPECT_EQ(told, "Swimming.off belt walks no alert ");
}

TEST_F(PlayersBody, StopsForWindowsAndJumpsOnceAtATime) {
  Joys().Straight.Set(1);
  Wait(0.3);
  scene.Get<core::ScreenStateChange>().Fire(core::ScreenState::Backpack);
  const glm::vec3 there = At();
  Wait(0.5);
  EXPECT_EQ(At(), there);
  Joys().Straight.Set(0);
  scene.Get<core::ScreenStateChange>().Fire(core::ScreenState::None);
  Wait(0.5);
  EXPECT_NEAR(At().z, there.z, 0.01f);

  int jumps = 0;
  for (int tenth = 0; tenth < 12; ++tenth) {
    const bool wasGrounded = body->Grounded();
    Controller().Jump();
    Wait(0.1);
    jumps += wasGrounded && !body->Grounded();
  }
  EXPECT_EQ(jumps, 2);
}

TEST_F(PlayersBody, GoesToAPlaceByItself) {
  int arrived = 0;
  const auto go = [&] { scene.Get<core::AutoMove>().Fire({1.5f, 0.8f, 1}, 0.5f, 0.3f, [&] { ++arrived; }); };
  go();
  Wait(3);
  EXPECT_EQ(arrived, 1);
  EXPECT_LT(glm::distance(At(), glm::vec3(1.5f, 0.8f, 1)), 0.6f);

  Controller().SetPosition({-1.5f, 1, -1});
  go();
  Wait(0.2);
  Joys().Sideways.Set(1);
  Wait(0.1);
  Joys().Sideways.Set(0);
  Wait(3);
  EXPECT_EQ(arrived, 1);
}

TEST_F(PlayersBody, GetsToWhatIsClickedQuickly) {
  Controller().SetPosition({0, 1, -1.5f});
  bool hasArrived = false;
  for (int click = 0; click < 20; ++click) {
    scene.Get<core::AutoMove>().Fire({0, 0.8f, 1}, 0.8f, 0.1f, [&] { hasArrived = true; });
    Wait(0.1);
  }
  EXPECT_TRUE(hasArrived);
}

TEST_F(PlayersBody, GoesNowhereByItselfOnceThatIsOutOfPlace) {
  auto& place = *core::kPlayerPosition.Own(scene.Get<core::ObserverManager>());
  Stand("Wall", {0, 1, 1.5f}, {4, 2, 0.1f});
  const struct {
    const char* what;
    std::function<void()> happen;
  } cases[] = {{"he is elsewhere",
                [&] {
                  Controller().SetPosition({0, 1, -1});
                }},
               {"he is at home", [&] { place.SetValue(core::PositionType::Anchor); }},
               {"a window opens", [&] { scene.Get<core::Pause>().Fire(true); }},
               {"the map opens", [&] { scene.Get<core::ScreenStateChange>().Fire(core::ScreenState::Map); }},
               {"he meets a wall", [&] { Wait(4); }}};
  for (const auto& [what, happen] : cases) {
    Controller().SetPosition({0, 1, -1});
    Wait(0.2);
    scene.Get<core::AutoMove>().Fire({0, 0.8f, 9}, 0.5f, 0.1f, nullptr);
    Wait(0.5);
    EXPECT_GT(At().z, -0.8f) << what;
    happen();
    scene.Get<core::ScreenStateChange>().Fire(core::ScreenState::None);
    Wait(0.3);
    const float z = At().z;
    body->Yaw(180, 360);
    Wait(0.5);
    EXPECT_NEAR(At().z, z, 0.02f) << what;
    body->Yaw(-180, 360);
  }
}

TEST_F(PlayersBody, TurnsTheShortWayToWhatItIsShown) {
  body->Yaw(-100, 360);
  Controller().SetPositionAndLookAt({0, 1, 0}, {-1, 1.72f, -1.7f}, 0.5f);  // 210 degrees to the right
  Wait(0.25);
  EXPECT_NEAR(body->Owner().Angles().y, 235, 5);
  Wait(0.5);
  EXPECT_NEAR(body->Owner().Angles().y, 210, 1);
}

TEST_F(PlayersBody, HasLookedAroundHoweverFastItTurns) {
  body->Yaw(170, 360);
  auto& step = scene.Get<core::TutorialStepDone>();
  step.Listen(this, &PlayersBody::OnCharacteristic);
  step.Fire("Move");
  for (const float turn : {10, 50, 50}) {
    body->Yaw(turn, 360);
    Wait(0.05);
    told += "turned ";
  }
  EXPECT_EQ(told, "Move turned Look turned turned ");
}

TEST_F(PlayersBody, FeelsExplosionsAndWhatHappensToTheDoveNearby) {
  const engine::Camera& eyes = *engine::Camera::Main();
  const auto trembles = [&] {
    Wait(0.1);
    const bool is = glm::length(eyes.Shake) > 0.05f;
    Wait(1.2);
    return is && glm::length(eyes.Shake) == 0;
  };
  engine::Object& explosion = engine::Object::Make("Explosion");
  explosion.Add<player::ScreenShaking>();
  EXPECT_TRUE(trembles());
  explosion.SetActive(false);
  EXPECT_FALSE(trembles());
  explosion.SetActive(true);
  EXPECT_TRUE(trembles());

  auto& shaker = scene.Get<player::CameraShaker>();
  shaker.Blow();
  EXPECT_TRUE(trembles());
  body->SetPosition({0, 1, 900});
  shaker.Blow();
  EXPECT_FALSE(trembles());
}

TEST_F(PlayersBody, ClimbsTheLadderThatItFaces) {
  engine::Object& ladder = engine::Object::Make("Ladder");
  ladder.SetPosition({0, 2.5f, 0.5f});
  body->EnterLadder(ladder);
  Walk(1, 0.5);
  EXPECT_NEAR(At().y, 2.1f, 0.1f);
  Wait(0.5);
  EXPECT_NEAR(At().y, 2.1f, 0.1f);
  Walk(-1, 2);
  EXPECT_NEAR(At().y, 0.81f, 0.1f);
  EXPECT_LT(At().z, -0.5f);  // the player steps back from the ladder's foot

  body->ExitLadder(ladder);
  EXPECT_FALSE(body->UseLadder());
}

}  // namespace movement_test
