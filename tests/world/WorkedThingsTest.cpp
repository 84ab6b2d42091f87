// Things that are worked on until they are empty, and a boat that carries the player.
#include <gmock/gmock.h>

#include "game/items/ContainersFactory.hpp"
#include "game/map/Boat.hpp"
#include "game/player/Movement.hpp"
#include "game/world/ResourcesManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace worked_things_test {

using namespace game;
using items::ThingUse;

struct WorkedThings : GameFixture {
  WorkedThings() {
    Write("settings/ResourcesDataBase.json", R"({"_resources": [
      {"Uid": "Reef", "Item": "Stone", "Types": "PickAxe", "Min": 2, "Max": 2, "Refresh": 30, "Health": 3}]})");
    Enter("Game");
    Play(0.2);
  }
  static engine::Object& Make(const std::string& json) {
    engine::Object& object = engine::Copy(engine::TemplateFromText(json));
    engine::Inject(engine::Scenes::Services(), object);
    return object;
  }
};

TEST_F(WorkedThings, GiveWhenTheLastBlowFallsAndFillUpAgain) {
  auto& node = *Make(R"({"ResourcesId": {"_resource": "Reef", "_full": "Full", "_empty": "Empty"},
      "children": [{"name": "Full"}, {"name": "Empty", "active": false}]})")
                    .Find<world::ResourcesId>();
  auto& resources = Get<world::ResourcesManager>();
  const auto given = [] {
    int count = 0;
    for (const items::CellRef& cell : Get<items::ContainersFactory>().Backpack()->Cells())
      if (cell->Contains(std::string("Stone"))) count += cell->Quantity();
    return count;
  };
  const engine::Object& full = *node.Owner().Child("Full");
  resources.Take(node, ThingUse::Axe);
  for (int blow = 0; blow < 2; ++blow) resources.Take(node, ThingUse::PickAxe);
  EXPECT_TRUE(full.IsActive());
  resources.Take(node, ThingUse::PickAxe);
  EXPECT_FALSE(full.IsActive());
  EXPECT_EQ(given(), 2);
  resources.Take(node, ThingUse::PickAxe);
  Play(31);
  for (int step = 0; step < 10; ++step) resources.Step();
  EXPECT_TRUE(full.IsActive());
}

TEST_F(WorkedThings, ABoatCarriesThePlayer) {
  auto& boat = *Make(R"({"position": [20, 0, 0], "Boat": {}})").Find<map::Boat>();
  boat.Swim({30, 0, 0}, {40, 0, 0}, 2);
  Play(1.9);
  const auto& player = Get<player::MovementController>();
  EXPECT_NEAR(player.GetPosition().x, boat.Owner().Position().x, 0.2f);
  EXPECT_GT(player.GetPosition().x, 25);
  Play(1);
  EXPECT_EQ(boat.Owner().Position(), glm::vec3(30, 0, 0));
}

}  // namespace worked_things_test
