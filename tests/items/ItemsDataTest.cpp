// What the authored tables of items say about each other.
#include <gmock/gmock.h>

#include "game/items/ArmsData.hpp"
#include "game/items/ExtendableBackpackSettings.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/save/StartIngridients.hpp"
#include "tests/scene/Authoring.hpp"

namespace items_data_test {

using namespace game::items;
using testing::ElementsAre;

struct ItemsData : Authoring {
  static void Load() {
    engine::Asset<Items>("Items");
    engine::Asset<ItemGenerator>("ItemGenerator");
    engine::Asset<Pickables>("Pickables");
    engine::Asset<ExtendableBackpackSettings>("ExtendableBackpackSettings");
    engine::Asset<ArmsData>("ArmsData");
    engine::Asset<ResourcesCategory>("ResourcesCategory");
    engine::Asset<game::save::StartIngridients>("StartIngridients");
  }
};

TEST_F(ItemsData, HoldsTogether) {
  Load();
  EXPECT_THAT(log, ElementsAre());
  const Items& items = engine::Asset<Items>("Items");
  for (const char* uid : {"Nothing",
                          "Dublon",
                          "BlackWater",
                          "LevelUp",
                          "Experience",
                          "Inventory",
                          "SuperBox",
                          "AchivBox",
                          "QuestBox",
                          "DiaryRecord",
                          "Log",
                          "Trash",
                          "Plank",
                          "Nails",
                          "Hook",
                          "MetalHook",
                          "ChristmasHook",
                          "NewYearBall",
                          "Hammer",
                          "BigAxe",
                          "Bow",
                          "Ammo",
                          "Lockpick",
                          "KeyCard",
                          "Can",
                          "Cargo5",
                          "Radar",
                          "Boat",
                          "ElectronicsScheme",
                          "StartBackpack",
                          "Bottle",
                          "Canned",
                          "BigBackpack",
                          "QuestBottle",
                          "QuestCanned",
                          "FishFried",
                          "Fern",
                          "Reed",
                          "Copper",
                          "Sulfur"})
    EXPECT_TRUE(items.Contains(uid)) << uid;
  for (const char* uid : {"StartBackpack", "BigBackpack", "Boat", "Radar", "Campfire", "Furnace", "Sawmill",
                          "ThatchFoundation", "FoodStorage", "WaterStorage", "Canopy", "ChristmasHook"})
    EXPECT_TRUE(items.GetRecipe(uid)) << uid;
  for (const Item& item : items.All())
    if (item.Kind == ThingClass::Skin) EXPECT_NE(item.GetUid().find('.'), std::string::npos) << item.GetUid();
}

TEST_F(ItemsData, NamesTheRowOfAMistake) {
  Write("settings/Items.json", R"({
    "List": [{"Uid": "Nothing"}, {"Uid": "Rope"}, {"Uid": "Net"}, {"Uid": "Hook"}, {"Uid": "Hook"}],
    "Recipes": [{"Uid": "Rope", "Result": "Rope:1", "Ingredients": ["Net:1"]},
                {"Uid": "Net", "Result": "Net:1", "Ingredients": ["Rope:3", "Yarn:1"]}]
  })");
  Write("settings/ItemGenerator.json",
        R"({"Generators": [{"Id": "Crate", "Items": ["Rope:-1:1:1", "Yarn:1:1:1"]}]})");
  engine::Asset<Items>("Items");
  engine::Asset<ItemGenerator>("ItemGenerator");
  EXPECT_THAT(log,
              ElementsAre("settings/Items.json: two items are called Hook",
                          "settings/Items.json: recipe Rope needs itself",
                          "settings/Items.json: recipe Net: no item is called Yarn",
                          "settings/Items.json: recipe Net needs itself",
                          testing::StartsWith("settings/ItemGenerator.json: Generators/0/Items/0: expected"),
                          testing::EndsWith(R"(expected an item that there is, found "Yarn:1:1:1")")));
}

}  // namespace items_data_test
