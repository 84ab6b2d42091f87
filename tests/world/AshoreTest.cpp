// Going ashore, what the player finds there, and what is still there at the next visit.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/StorySignals.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/windows/PrizeBoxes.hpp"
#include "tests/startup/GameFixture.hpp"

namespace islands_test {

using namespace game;
using engine::Object;

/// One drop place in group 7, two in group 2; the table gives the island three boxes.
constexpr const char* kIsland = R"({
  "IslandPoints": {"PlayerSpawn": "Spawn"},
  "EnvironmentModel": {"_myDropContainers": ["Crate"], "_placesForEnemy": ["A", "B"]},
  "children": [
    {"name": "Ground", "layer": "Island", "BoxCollider": {"Center": [0, -1, 0], "Size": [50, 2, 50]}},
    {"name": "Spawn", "position": [0, 0, -9]},
    {"name": "A", "position": [5, 0, 0]},
    {"name": "B", "position": [-5, 0, 0]},
    {"name": "Crate", "layer": "DropContainer", "position": [9, 0, 0], "DropContainerComponent": {"Uid": "ToolBox"}},
    {"name": "1", "position": [0, 9, 5], "angles": [0, 90, 0], "IslandDropComponent": {"SpawingGroup": 7}},
    {"name": "2", "position": [3, 9, 5], "IslandDropComponent": {"SpawingGroup": 2}},
    {"name": "3", "position": [6, 9, 5], "IslandDropComponent": {"SpawingGroup": 2}}
  ]
})";

struct Ashore : GameFixture {
  Ashore() {
    Write("resources/Islands/Tutorial.json", kIsland);
    Write("settings/ScriptableLoader.json", "{}");
    core::Lessons::TutorialDone = true;
    Enter("Game");
  }
  void GoTo(core::MapPointType type, int id) {
    Get<map::StartPlace>().Fire({type, id}, nullptr);
    Play(2);
  }
  void Land() { GoTo(core::MapPointType::Island, 1); }
  void GoHome() { GoTo(core::MapPointType::PlayerAnchor, 1); }

  /// The boxes at the island's drop places, each with its uid.
  static std::vector<std::pair<std::string, Object*>> Boxes() {
    std::vector<std::pair<std::string, Object*>> boxes;
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
      if (lootable.Box->IslandUnique.starts_with("Island.1."))
        boxes.emplace_back(lootable.Box->Uid, lootable.Root);
    return boxes;
  }
  static world::Container& In(Object& box) { return *Get<world::DropContainerManager>().Get(box); }
  static Object& Box(const std::string& uid) {
    for (const auto& [each, object] : Boxes())
      if (each == uid) return *object;
    throw std::runtime_error("no box " + uid);
  }
  static void Empty(Object& box) {
    In(box).ItemsToDrop->Clear(true);
    Get<core::CloseDropContainer>().Fire(&box, In(box));
  }
  static core::PositionType Where() { return Get<map::PlayerPositionManager>().GetState(); }
};

struct AtLake : Ashore {
  /// Dry land begins 12 metres from the middle.
  AtLake() {
    Write("resources/Islands/Tutorial.json", R"({
      "IslandPoints": {"PlayerSpawn": "Spawn"},
      "EnvironmentModel": {"_placesForEnemy": ["Spawn"]},
      "children": [
        {"name": "Bed", "layer": "Island", "BoxCollider": {"Center": [0, -4, 0], "Size": [130, 2, 130]}},
        {"name": "Shore", "layer": "Island", "BoxCollider": {"Center": [37, -1, 0], "Size": [50, 2, 130]}},
        {"name": "Spawn", "position": [30, 0, 0]}
      ]
    })");
    Enter("Game");
  }
};

TEST_F(AtLake, CrabsLiveOnDryLand) {
  for (int visit = 0; visit < 4; ++visit) {
    Land();
    for (const enemies::IEnemyManager* const crab : Get<enemies::EnemyFabric>().GetManagers())
      if (crab->GetTruncateUid() == "Crab.1") EXPECT_GT(crab->GetObject()->Position().y, -0.5f) << visit;
    GoHome();
  }
}

TEST_F(Ashore, SetThePlayerAshoreAndTakeThemHome) {
  const glm::vec3 aboard = Get<player::MovementController>().GetPosition();
  Land();
  EXPECT_EQ(Where(), core::PositionType::Island);
  const Object& island = Get<world::IslandsGenerator>().GetIsland({1, 1})->Island();
  EXPECT_NEAR(glm::length(island.Position()), world::IslandsFabric::MAX_DISTANCE, 0.1f);
  const glm::vec3 ashore = Get<player::MovementController>().GetPosition() - island.Position();
  EXPECT_LT(glm::distance(ashore, {0, 1, -9}), 0.5f);
  EXPECT_EQ(Counted("island.arrived.1_1"), 1);

  const auto expectHome = [&] {
    GoHome();
    EXPECT_EQ(Where(), core::PositionType::Anchor);
    EXPECT_LT(glm::distance(Get<player::MovementController>().GetPosition(), aboard), 0.5f);
  };
  expectHome();
  Land();
  Enter("Game");  // a game that was left on an island begins with the map
  Play(1);
  expectHome();
}

TEST_F(Ashore, ShowTheWaysToThoseWhoLiveThere) {
  Write("resources/Islands/Tutorial.json",
        R"({"IslandPoints": {"PlayerSpawn": "Spawn"}, "NavPlace": {}, "EnvironmentModel": {}, "children": [
      {"name": "Ground", "layer": "Island", "MeshBase": {}, "Model": {"Parts": [{"Size": [20, 4, 20]}]},
       "BoxCollider": {"Center": [0, -1, 0], "Size": [50, 2, 50]}},
      {"name": "Spawn", "position": [0, 0, -9]}]})");
  Land();
  Play(1);
  const Object& island = Get<world::IslandsGenerator>().GetIsland({1, 1})->Island();
  const glm::vec3 here = island.ToWorld({4, 0, 4});
  const auto canStandAt = [](const glm::vec3& place) {
    const auto& mesh = engine::NavMesh::Current();
    return mesh && mesh->Nearest(place, 0.5f);
  };
  EXPECT_TRUE(canStandAt(here));
  EXPECT_FALSE(canStandAt(island.ToWorld({20, 0, 0})));  // the mesh counts, not the larger collider

  Object& rock =
      engine::Copy(engine::TemplateFromText(R"({"BoxCollider": {"Size": [4, 3, 4]}, "CreateNavMesh": {}})"));
  engine::Inject(engine::Scenes::Services(), rock);
  rock.SetPosition(here);
  Play(0.1);
  rock.Find<enemies::CreateNavMesh>()->Create();
  Play(1);
  EXPECT_FALSE(canStandAt(here));
}

TEST_F(Ashore, OfferTheWayToTheIslandThatLiesThere) {
  auto& islands = Get<world::IslandsGenerator>();
  const glm::vec3 place = islands.GetIsland({1, 1})->Island().Position();
  const int open = Get<ui::WindowsController>().OpenWindows();
  islands.StartIsland(place + glm::vec3(1, 0, 0));
  Play(1);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), open);
  auto& player = Get<player::MovementController>();
  const glm::vec3 aboard = player.GetPosition();
  player.SetPosition({9, -0.6f, 0});  // in the water, where no journey is offered
  islands.StartIsland(place);
  player.SetPosition(aboard);
  core::Lessons::TutorialDone = false;  // a lesson keeps the player at home
  islands.StartIsland(place);
  core::Lessons::TutorialDone = true;
  Play(1);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), open);
  islands.StartIsland(place);
  Play(1);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), open + 1);
}

struct Departures : Ashore {
  Departures() { Get<core::GoHomeDove>().Listen(this, &Departures::OnLeave); }
  void OnLeave() { ++asked; }
  int asked = 0;
};

TEST_F(Departures, AreOfferedOnceWhereverOneSwims) {
  Land();
  Object& island = Get<world::IslandsGenerator>().GetIsland({1, 1})->Island();
  Object& sea = engine::Copy(engine::TemplateFromText(
      R"({"BoxCollider": {"Trigger": true, "Size": [400, 2, 400]}, "ExitFromScene": {}})"));
  engine::Inject(engine::Scenes::Services(), sea);
  sea.SetPosition(island.Position() - glm::vec3(0, 1.6f, 0));
  const auto askAt = [&](const glm::vec3& place) {
    const glm::vec3 there = island.ToWorld(place);
    const glm::vec3 ahead = there + glm::normalize(there - island.Position()) * 10.f;
    Get<player::MovementController>().SetPositionAndLookAt(there, ahead, 0);
    Play(0.5);
    return std::exchange(asked, 0);
  };
  const glm::vec3 ashore(0, 0.82f, 0);
  EXPECT_EQ(askAt(ashore), 0);
  EXPECT_EQ(askAt({30, -0.6f, 0}), 1);
  EXPECT_EQ(askAt({30, 0.3f, 0}), 0);  // in the shallows
  EXPECT_EQ(askAt({28, -0.6f, 20}), 0);
  EXPECT_EQ(askAt({70, -0.6f, 0}), 1);  // far out
  EXPECT_EQ(askAt(ashore), 0);
  EXPECT_EQ(askAt({0, -0.6f, 30}), 1);
}

TEST_F(Ashore, ADoorOpensToWhoeverComesAndShutsBehindThem) {
  Land();
  Object& island = Get<world::IslandsGenerator>().GetIsland({1, 1})->Island();
  Object& house =
      engine::Instantiate(engine::Scenes::Services(), *engine::FindTemplate("Buildings/WhiteHouse"), &island);
  const Object& door = *house.Child("Door");
  const auto isOpen = [&] {
    const float turned = door.Child("Leaf")->LocalAngles().y;
    return turned > 30 && turned < 330;
  };
  const auto stand = [&](float metres) {
    Get<player::MovementController>().SetPosition(door.ToWorld({metres, 1, 0.5f}));
    Play(1.2);
  };
  stand(6);
  EXPECT_FALSE(isOpen());
  stand(1);
  EXPECT_TRUE(isOpen());
  stand(6);
  EXPECT_FALSE(isOpen());
}

TEST_F(Ashore, ShowOneBoxOfEachGroupAndKeepWhatIsInIt) {
  Land();
  const auto first = Boxes();
  ASSERT_EQ(first.size(), 2u);  // the third box finds no place
  const glm::vec3 place = Box("useful").Position();
  EXPECT_NEAR(place.y, 0, 0.01f);  // the box stands on the ground below its place
  In(Box("BeachBox")).TypeDropContainer = world::TypeDropContainers::Close;
  Empty(Box("BeachBox"));

  GoHome();
  Enter("Game");
  Land();
  EXPECT_EQ(Box("useful").Position(), place);
  EXPECT_TRUE(In(Box("BeachBox")).ItemsToDrop->IsEmpty());
  EXPECT_EQ(In(Box("BeachBox")).TypeDropContainer, world::TypeDropContainers::Close);
  // The box that stands in the template is filled anew each time.
  const Object* const crate = engine::World::FindByName("Crate");
  EXPECT_FALSE(Get<world::DropContainerManager>().Get(*crate)->ItemsToDrop->IsEmpty());
}

TEST_F(Ashore, WhatThePlayerKeepsInABoxStaysWhenItIsFilledAnew) {
  const auto crate = []() -> Object& { return *engine::World::FindByName("Crate"); };
  const auto keep = [](Object& box) {
    for (int each = 0; each < 3; ++each) In(box).AddItem("Steel", 0);
    Get<core::CloseDropContainer>().Fire(&box, In(box));
  };
  const auto things = [](Object& box) {
    std::map<std::string, int> things;
    for (const auto& item : In(box).GetItemsFromStorage().Items) things[item.Uid] += item.Quantity;
    return things;
  };
  Land();
  Empty(Box("BeachBox"));
  keep(Box("BeachBox"));
  keep(crate());
  GoHome();
  engine::clock::Set(engine::clock::Utc() + 2 * 3600 * engine::clock::kTicksPerSecond);
  for (int visit = 0; visit < 2; ++visit) {
    Land();
    for (Object* const box : {&Box("BeachBox"), &crate()}) {
      EXPECT_EQ(things(*box)["Steel"], 3);
      EXPECT_GT(things(*box).size(), 1u);
    }
    GoHome();
  }

  Land();
  Empty(crate());
  GoHome();
  Land();
  EXPECT_EQ(things(crate())["Steel"], 0);
}

TEST_F(Ashore, AnArmyBoxIsStillEmptyAtTheNextVisit) {
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
  Get<core::IDataService>().SetString("island.contaners.now.saving1.1",
                                      R"({"Drops": [{"Container": "ArmyBox"}]})");
  Land();
  Object& box = Box("ArmyBox");
  Get<player::MovementController>().SetPosition(box.Position() + glm::vec3(1, 1, 0));
  Play(0.2);
  Get<world::DropContainerManager>().Open(*box.Find<world::DropContainerComponent>());
  Play(0.5);
  Get<windows::UIArmyBoxOpenView>()
      .Owner()
      .At("Main/Panel/Buttons/Open")
      ->Find<ui::UISimpleButton>()
      ->Click();
  Play(0.5);
  EXPECT_TRUE(Boxes().empty());

  GoHome();
  Land();
  EXPECT_TRUE(In(Box("ArmyBox")).ItemsToDrop->IsEmpty());
  EXPECT_EQ(In(Box("ArmyBox")).TypeDropContainer, world::TypeDropContainers::Standart);
}

TEST_F(Ashore, LeaveOutWhatNoTableKnows) {
  Get<core::IDataService>().SetString("island.contaners.now.saving1.1",
                                      R"({"Drops": [{"Container": "Nonsense"}, {"Container": "", "Place": -9},
                    {"Container": "ToolBox", "Place": 99, "PrefabIndex": 7, "Items": [{"Uid": "Rope", "Quantity": 3}]}]})");
  Land();
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("Nonsense")));
  ASSERT_EQ(Boxes().size(), 1u);  // the tool box, at another place than 99
  EXPECT_EQ(In(Box("ToolBox")).GetItemsFromStorage().Items.size(), 1u);
  GoHome();
  EXPECT_EQ(Boxes().size(), 0u);
}

TEST_F(Ashore, SaveABoxThatIsStillOpenTogetherWithThePockets) {
  Land();
  In(Box("BeachBox")).ItemsToDrop->Clear(true);
  Get<save::SaveGameManager>().Save(false, "test");
  GoHome();
  Enter("Game");
  Land();
  EXPECT_TRUE(In(Box("BeachBox")).ItemsToDrop->IsEmpty());
}

TEST_F(Ashore, WithoutATemplateLeaveThePlayerWhereTheyAre) {
  Write("resources/Islands/Sandbank.json", "{}");
  GoTo(core::MapPointType::Island, 2);
  EXPECT_EQ(Where(), core::PositionType::Anchor);
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("Can't load island from Sandbank")));
}

}  // namespace islands_test
