#include "game/items/InventoryInfoManagerNEW.hpp"
#include "tests/startup/GameFixture.hpp"

namespace inventory_window_test {

using namespace game::items;

struct Character : GameFixture {
  engine::Container& scene = Enter("Game");
};

TEST_F(Character, TakesThingsWhereTheyAreWorn) {
  auto& factory = scene.Get<ContainersFactory>();
  const auto belt = factory.Belt(), equipment = factory.Equipment();
  belt->Clear(true);
  equipment->Clear(true);
  const struct {
    const char* item;
    const IStorage* storage;  // none: it is left where it is
    int place;
  } cases[] = {{"PalmHat", equipment.get(), 0},  {"PalmHat", nullptr, 0},      {"Plank", nullptr, 0},
               {"Axe", belt.get(), 0},           {"Axe", belt.get(), 1},       {"Axe", nullptr, 0},
               {"StartBackpack", belt.get(), 2}, {"StartBackpack", nullptr, 0}};
  for (const auto& [uid, storage, place] : cases) {
    const Item& item = scene.Get<Items>().Get(uid);
    EXPECT_EQ(scene.Get<InventoryInfoManagerNEW>().DistributionItemOnBelt(item, 30), storage != nullptr)
        << uid;
    if (storage) EXPECT_EQ(storage->Cells()[place]->Thing(), &item) << uid;
  }
}

}  // namespace inventory_window_test
