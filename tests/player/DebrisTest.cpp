// What drifts by, in the scene of the game.
#include <gmock/gmock.h>

#include "engine/graphics/Environment.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/physics/Collider.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/Lessons.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/stations/CollectorManager.hpp"
#include "game/stations/StationManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using engine::Object;
using testing::ElementsAre;

struct Debris : GameFixture {
  Debris() {
    Write("tables/pickables.tsv",
          "Id\tTypePickable\tChanceToSpawn\tItems\nLog\tFloating\t1\tLog:1:1:1|Log:1:1:1|Log:1:1:1\n");
    Settings(25);
  }
  void Settings(int most, const std::string& more = "") {
    Write("settings/PickableSpawner.json",
          R"({"Min": 5, "Max": 5, "MaxSpawnObjects": )" + std::to_string(most) + more + "}");
  }
  /// Where everything is that still floats, from left to right.
  static std::vector<glm::vec3> Afloat() {
    std::vector<glm::vec3> places;
    for (const auto& item : Get<player::FloatingItemsManager>().Items)
      if (item && item->IsActive()) places.push_back(item->Owner().Position());
    return places;
  }
  static float Sea() { return engine::TheRenderScene().waters.front()->Owner().Position().y; }
  static void MoveTo(core::PositionType position) {
    core::ObservableRef<core::PositionType> shared =
        std::make_shared<core::Observable<core::PositionType>>("PlayerPosition", false);
    Get<core::ObserverManager>().RegisterObservable(shared);
    shared->SetValue(position);
  }
  static Object* Make(bool forMining = true) {
    return Get<player::PickableSpawner>().InstantiateItem(*Get<items::ItemGenerator>().Get("Log"), forMining);
  }
};

TEST_F(Debris, ComesDriftsPastAndGoes) {
  Enter("Game");
  Play(4.9);
  EXPECT_EQ(Afloat().size(), 0u);
  Play(0.2);
  ASSERT_EQ(Afloat().size(), 1u);
  const glm::vec3 first = Afloat()[0];
  Play(1);
  const auto& settings = Get<player::FloatingItemsManager::Settings>();
  EXPECT_NEAR(Afloat()[0].z, first.z - settings.Speed.z, 0.05);
  EXPECT_NEAR(Afloat()[0].y, Sea(), 0.08);

  Get<core::Pause>().Fire(true);
  Play(3.4);
  Get<core::Pause>().Fire(false);
  Play(3.5);
  EXPECT_EQ(Afloat().size(), 1u);
  Play(0.6);
  EXPECT_EQ(Afloat().size(), 2u);
  Play(5);
  EXPECT_EQ(Afloat().size(), 4u);  // with the third comes something far away

  MoveTo(core::PositionType::Island);
  const float before = Afloat()[0].z;
  Play(10);
  EXPECT_EQ(Afloat().size(), 4u);
  EXPECT_EQ(Afloat()[0].z, before);
  MoveTo(core::PositionType::Anchor);
  Get<player::FloatingItemsManager>().Items[0]->Owner().SetLocalPosition(
      {0, 0, -settings.DistanceDestroy - 1});
  Play(0.1);
  EXPECT_NE(Afloat()[0].z, before);
}

TEST_F(Debris, DipsBeforeItMeetsAFloor) {
  constexpr float kAway = 6, kEdge = 0.75f;
  Enter("Game");
  Play(0.02);
  core::Lessons::TutorialDone = true;
  Get<construction::INewBuild>().Build({.Uid = "WoodenFoundation", .Position = {kAway, 0, 0}});
  Get<core::SpawnSpecialPickable>().Fire("Log", {kAway, Sea(), 4});
  for (int step = 0; step < 100 && Afloat().at(0).z > kEdge; ++step) Play(0.05);
  EXPECT_LT(Afloat()[0].y, Sea() - 0.5f);
}

TEST_F(Debris, KeepsApartAndClearOfTheDove) {
  Settings(1000, R"(, "Width": 4)");
  Enter("Game");
  float last = 0;
  for (int piece = 0; piece < 40; ++piece) {
    const float x = Make()->LocalPosition().x;
    EXPECT_GE(std::abs(x - last), 2) << piece;
    last = x;
    last = Make(false)->LocalPosition().x;
    EXPECT_GE(std::abs(last), 8) << piece;
  }
}

TEST_F(Debris, ComesNoMoreAtTheCapUntilTheSceneBeginsAgain) {
  Settings(3);
  Enter("Game");
  auto& stored = Get<core::IDataService>();
  for (int piece = 0; piece < 3; ++piece) EXPECT_TRUE(Make());
  for (int refusal = 0; refusal < 5; ++refusal) EXPECT_FALSE(Make(refusal % 2));
  EXPECT_EQ(stored.GetInt("save.count.floating"), 3);
  EXPECT_EQ(stored.GetInt("save.count.floating.hint"), 1);
  for (int scene = 0; scene < 4; ++scene) {
    Enter("Game");
    for (int piece = 0; piece < 3; ++piece) EXPECT_TRUE(Make());
    EXPECT_FALSE(Make());
  }
  EXPECT_EQ(stored.GetInt("save.count.floating.hint"), 3);
}

TEST_F(Debris, ASpecialPlaceWaitsForRoom) {
  Settings(1);
  Enter("Game");
  core::Lessons::TutorialDone = false;
  auto& spawn = Get<core::SpawnSpecialPickable>();
  spawn.Fire("Log", {1, 0, 2});
  EXPECT_EQ(Afloat().size(), 0u);
  core::Lessons::TutorialDone = true;
  Make();
  spawn.Fire("Log", {9, -1, 4});
  Get<core::RenewSpawnFloatingItems>().Fire();
  Play(0.02);
  spawn.Fire("Log", {0, 0, 0});
  ASSERT_EQ(Afloat().size(), 1u);
  EXPECT_EQ(Afloat()[0], glm::vec3(9, -1, 4));
  Play(3);
  EXPECT_NEAR(Afloat()[0].y, Sea(), 0.06);  // the log came up
}

TEST_F(Debris, StaysInADriftNetThatHasRoomForIt) {
  Write("tables/pickables.tsv",
        "Id\tTypePickable\tMinCommon\tMaxCommon\tItems\n"
        "Log\tFloating\t1\t1\tLog:1:2:2\n"
        "MessageBottle\tFloating\t2\t2\tDiaryRecord:1:1:1|EmptyBottle:1:1:1\n"
        "DublonChest\tSpecial\t1\t1\tDublonChest:1:1:1\n");
  Enter("Game");
  Play(0.02);
  construction::NewBuildValue value;
  value.Uid = "NetForCatching";
  value.Position = {-9, 0, 0};
  Get<construction::NewBuildProxyBuilder>().Build(value);
  stations::StationInstance& net = *Get<stations::StationManager>().FindStations(value.Uid).at(0);
  const items::StackContainer kept(Get<items::Items>(), net.StorageOutput);

  const auto driftsOn = [&](const char* kind) {
    const auto& generator = Get<items::ItemGenerator>();
    const engine::Ref<Object> made(
        Get<player::PickableSpawner>().InstantiateItem(*generator.Get(kind), true));
    made->SetPosition(value.Position + glm::vec3(0, Sea(), 2));
    Play(2);
    return made && made->IsActive();
  };
  EXPECT_TRUE(driftsOn("DublonChest"));
  EXPECT_TRUE(driftsOn("MessageBottle"));  // nets leave diary pages alone
  EXPECT_FALSE(driftsOn("Log"));
  EXPECT_EQ(kept.Count("Log"), 2);
  Get<stations::CollectorManager>().AddItem(net.Uid, 17);
  const int logs = kept.Count("Log");
  EXPECT_TRUE(driftsOn("Log"));  // the net has room for only one log
  EXPECT_EQ(kept.Count("Log"), logs);
}

TEST_F(Debris, DipsUnderWhatItDriftsAgainst) {
  Enter("Game");
  Play(0.02);
  Object& log = *Make();
  log.SetPosition({0, Sea(), 0});
  Object& floor = Object::Make("Floor");
  floor.Add<engine::BoxCollider>().SetSize({20, 3, 20});
  floor.SetPosition({0, Sea(), 0});
  Play(1);
  EXPECT_NEAR(log.Position().y - Sea(), -0.6, 0.07);
  Play(1);
  EXPECT_NEAR(log.Position().y - Sea(), -0.75, 0.02);
  floor.Destroy();
  Play(1);
  EXPECT_NEAR(log.Position().y - Sea(), -0.45, 0.05);
  Play(2);
  EXPECT_NEAR(log.Position().y - Sea(), 0, 0.06);
}

}  // namespace
