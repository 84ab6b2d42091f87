// Axe, pickaxe and bare hands at work, in the scene of the game.
#include <gmock/gmock.h>

#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/Lessons.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/PickWithItem.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResAnimator.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using engine::Object;
using testing::Contains;
using testing::ElementsAre;

struct Gathering : GameFixture {
  Gathering() {
    Write("settings/PickableSpawner.json", R"({"Min": 1000, "Max": 1000})");
    Enter("Game");
    Get<items::ContainersFactory>().Belt()->Clear(true);
    Pockets().Storage->Clear(true);
    Get<core::AlertsShow>().Listen(this, &Gathering::OnAlert);
    Play(0.1);
  }
  ~Gathering() override { engine::AnySignal::Forget(static_cast<Gathering*>(this), sizeof(Gathering)); }

  void OnAlert(const std::string& uid) { alerts.push_back(uid); }
  static items::StackContainer& Pockets() { return *Get<items::PlayerBackpacksManager>().GetLargeBackpack(); }
  static world::SpawningResOnIslandManager& Island() { return Get<world::SpawningResOnIslandManager>(); }
  static int Logs() { return Pockets().Count("Log") + Pockets().Count("Resin") + Pockets().Count("Sapling"); }

  /// Puts a plant or stone before the player, who looks at it.
  static Object& Plant(const std::string& type) {
    const auto& player = Get<player::Movement>();
    Object& thing =
        engine::Instantiate(engine::Scenes::Services(), *engine::FindTemplate("ResOnIsland/" + type));
    thing.SetPosition(player.Position() + player.Owner().Forward() * 1.5f - glm::vec3(0, 0.8f, 0));
    thing.SetLayer(engine::LayerNumber("ResOnIslandExisting"));
    Island().CreateTrees({.Index = {1, 2}}, {}, thing.Position());
    Get<core::PlayerLookAt>().Fire(thing.Find<engine::Collider>()->Bounds().center, 0);
    Play(0.2);
    return thing;
  }
  static void Strike(int times) {
    for (; times > 0; --times) {
      Get<player::ActivityController>().PressButton(0);
      Play(0.8);
    }
  }

  std::vector<std::string> alerts;
};

TEST_F(Gathering, ATreeFallsBlowByBlow) {
  Object& tree = Plant("Tree");
  Strike(1);
  EXPECT_THAT(alerts, ElementsAre("NoAxe"));
  items::Cell& axe = *Pockets().Storage->Cells()[3];
  axe.Put(Get<items::Items>().Get("Axe"), 1);
  const int whole = axe.Durability();
  Strike(3);
  EXPECT_EQ(Logs(), 0);
  Strike(1);
  const int first = Logs();
  EXPECT_GT(first, 0);
  EXPECT_EQ(whole - axe.Durability(), 4);
  Strike(8);
  EXPECT_GT(Logs(), first + 1);
  EXPECT_EQ(tree.Layer(), 0);
  EXPECT_TRUE(tree.Find<world::ResAnimator>()->IsVisible());  // the tree is falling
  Play(4);
  EXPECT_FALSE(tree.Find<world::ResAnimator>()->IsVisible());
  EXPECT_TRUE(tree.IsActive());  // the stump stays
  const int all = Logs();
  Get<world::PickaxeHit>().Fire(tree);
  EXPECT_EQ(Logs(), all);
}

TEST_F(Gathering, WhatHasAnEndAngleTurnsToItBeforeItGoes) {
  Object& reed = engine::Instantiate(engine::Scenes::Services(), engine::TemplateFromText(R"({
      "ResAnimator": {"_endAngle": [0, 0, 80], "_forRotate": "Top"},
      "children": [{"name": "Top"}, {"name": "Spark", "Spark": {}, "Particles": {"Time": 0.5}}]})"));
  bool isOver = false;
  reed.Child("Spark")->Find<world::Spark>()->Show({}, [&] { isOver = true; });
  reed.Find<world::ResAnimator>()->Show();
  Play(0.9);
  EXPECT_FALSE(isOver);
  Play(1.2);
  EXPECT_TRUE(isOver);
  EXPECT_NEAR(reed.Child("Top")->LocalAngles().z, 80, 1);
  EXPECT_TRUE(reed.Child("Top")->IsActive());
  Play(1.5);
  EXPECT_FALSE(reed.Child("Top")->IsActive());
}

TEST_F(Gathering, AnAxeIsAWeaponForWhoeverStepsIn) {
  auto& buttons = Get<player::ActivityController>();
  Get<items::ContainersFactory>().Belt()->Cells()[1]->Put(Get<items::Items>().Get("Axe"), 1);
  Play(0.1);
  buttons.PressButton(1);
  Play(1);
  const Object& tree = Plant("Tree");
  auto& enemies = Get<enemies::EnemyFabric>();
  enemies.Create({"Spider"}, Get<player::Movement>().Position() + glm::vec3(2, 0, 0), glm::vec3(0), nullptr,
                 1);
  const auto& near = Get<enemies::CheckAggressiveEnemyNear>();
  for (int tenth = 0; tenth < 50 && !near.IsAggressiveEnemyNear(); ++tenth) Play(0.1);
  ASSERT_TRUE(near.IsAggressiveEnemyNear());
  for (int blow = 0; blow < 5; ++blow) {
    buttons.PressButton(1);
    Play(0.8);
  }
  EXPECT_EQ(Logs(), 0);
  EXPECT_TRUE(tree.IsActive());
}

TEST_F(Gathering, TheLastStrokeBreaksTheTool) {
  Plant("Copper");
  items::Cell& pickaxe = *Pockets().Storage->Cells()[0];
  pickaxe.Put(Get<items::Items>().Get("StonePickaxe"), 1, 2);
  Strike(3);
  EXPECT_FALSE(pickaxe.Thing());
  EXPECT_THAT(alerts, ElementsAre("Broken.StonePickaxe", "NoPickAxe"));
}

TEST_F(Gathering, WhatFindsNoRoomStaysThere) {
  Object& fern = Plant("Fern1");
  for (const auto& cell : Pockets().Storage->Cells()) cell->Set(&Get<items::Items>().Get("Hammer"), 1);
  for (int each = 0; each < 5; ++each) Get<world::PickaxeHit>().Fire(fern);
  EXPECT_EQ(fern.Layer(), engine::LayerNumber("ResOnIsland"));
  Pockets().Storage->Cells()[0]->Reset();
  Get<world::PickaxeHit>().Fire(fern);
  Get<world::PickaxeHit>().Fire(fern);
  EXPECT_GE(Pockets().Count("Fern"), 2);
  EXPECT_EQ(fern.Layer(), 0);
}

TEST_F(Gathering, NobodyPicksThroughAWall) {
  const glm::vec3 fern = Plant("Fern1").Find<engine::Collider>()->Bounds().center;
  Object& wall = Object::Make("Wall");
  wall.Add<engine::BoxCollider>();
  wall.SetLayer(engine::LayerNumber("Wall"));
  wall.SetLocalScale(glm::vec3(0.1f));
  wall.SetPosition(glm::mix(engine::Camera::Main()->CenterRay().from, fern, 0.6f));
  Play(0.2);
  Strike(1);
  EXPECT_EQ(Pockets().Count("Fern"), 0);
  wall.SetActive(false);
  Play(0.2);
  Strike(1);
  EXPECT_GT(Pockets().Count("Fern"), 0);
}

TEST_F(Gathering, AnAxeTakesTheDoveApart) {
  const auto belt = Get<items::ContainersFactory>().Belt();
  belt->Cells()[0]->Put(Get<items::Items>().Get("Axe"), 1);
  const auto& player = Get<player::Movement>();
  construction::NewBuildValue wall;
  wall.Uid = "WoodenWall";
  wall.Position = player.Position() + player.Owner().Forward() * 1.5f;
  wall.Position.y = 0;
  Get<construction::NewBuildProxyBuilder>().Build(wall);
  Get<core::PlayerLookAt>().Fire(wall.Position + glm::vec3(0, 1, 0), 0);
  Play(1);
  auto& dove = Get<construction::NewBuildProxyHelper>();
  core::Lessons::TutorialDone = false;
  const auto chop = [](int times) {
    for (; times > 0; --times) {
      Get<player::ActivityController>().PressButton(0);
      Play(1.3);
    }
  };
  chop(3);
  EXPECT_TRUE(dove.IsBuild("WoodenWall"));  // the wall can't be chopped before the lessons are over
  core::Lessons::TutorialDone = true;
  chop(2);
  EXPECT_TRUE(dove.IsBuild("WoodenWall"));
  chop(1);
  EXPECT_FALSE(dove.IsBuild("WoodenWall"));
  for (const auto& part : Get<items::Items>().GetRecipeWithResultItem("WoodenWall")->Ingredients)
    EXPECT_EQ(Pockets().Count(part.Thing.Uid), (part.Amount + 1) / 2) << part.Thing.Uid;
  EXPECT_EQ(belt->Cells()[0]->Durability(), Get<items::Items>().Get("Axe").Durability - 3);
}

TEST_F(Gathering, AnIslandKeepsItsPlacesAndGrowsBack) {
  Write("resources/Test/Places.json",
        R"({"EnvironmentModel": {"_resOnIslandPlaces": ["A", "B", "C"]}, "children": [
            {"name": "A", "position": [90, 0, 0]}, {"name": "B", "position": [93, 0, 0]},
            {"name": "C", "position": [96, 0, 0]}]})");
  const auto& places = *engine::Copy(*engine::FindTemplate("Test/Places")).Find<world::EnvironmentModel>();
  const auto visit = [&] {
    Island().Destroy();
    Play(0.1);
    Island().Create({.Index = {1, 4}}, places);
    std::string seen;  // "A Water..." for what can be gathered
    for (const Object* place : places.Owner().Children())
      for (const Object* thing : place->Children()) {
        const auto& marker = *thing->Find<world::ResOnIslandComponentMarker>();
        seen += place->Name() + (thing->Layer() == 0 ? " used " : " ") + marker.Type + "; ";
      }
    return seen;
  };
  const std::string first = visit();
  for (const char* const type : {"Water", "Copper", "Reed"}) EXPECT_THAT(first, testing::HasSubstr(type));
  EXPECT_EQ(visit(), first);
  for (auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>())
    if (marker->Type == "Reed")
      for (int each = 0; each < 3; ++each) Get<world::PickaxeHit>().Fire(marker->Owner());
  EXPECT_THAT(visit(), testing::HasSubstr("used Reed"));
  const int minutes = Get<world::Islands>().Get({1, 4}).TimeLive;
  engine::clock::Set(engine::clock::Utc() + (minutes - 1) * 60 * engine::clock::kTicksPerSecond);
  EXPECT_THAT(visit(), testing::HasSubstr("used Reed"));
  engine::clock::Set(engine::clock::Utc() + 60 * engine::clock::kTicksPerSecond);
  EXPECT_EQ(visit(), first);
}

}  // namespace
