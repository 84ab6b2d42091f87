// Whether the authored tables of items agree with each other.
#include <gmock/gmock.h>

#include <iterator>
#include <regex>
#include <set>
#include <sstream>

#include "engine/graphics/Bitmap.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/Tables.hpp"
#include "engine/scene/Template.hpp"
#include "game/construction/Builder.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/items/ArmsData.hpp"
#include "game/items/ExtendableBackpackSettings.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/player/EffectsData.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/progression/ExpData.hpp"
#include "game/save/StartIngridients.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIslandData.hpp"
#include "tests/scene/Authoring.hpp"

namespace items_data_test {

using namespace game;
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
    engine::Asset<save::StartIngridients>("StartIngridients");
  }
};

/// What the program asks for by name.
constexpr const char
    *kItems =
        "Nothing Dublon BlackWater LevelUp Experience Inventory SuperBox AchivBox QuestBox "
        "DiaryRecord Log Trash Plank Nails Hook MetalHook ChristmasHook NewYearBall Hammer BigAxe "
        "Bow Ammo Lockpick KeyCard Can Cargo5 Radar Boat ElectronicsScheme StartBackpack "
        "BigBackpack Bottle Canned QuestBottle QuestCanned FishFried Fern Reed Copper Sulfur",
    *kRecipes =
        "StartBackpack BigBackpack Boat Radar Campfire Furnace Sawmill ThatchFoundation "
        "FoodStorage WaterStorage Canopy ChristmasHook";

std::vector<std::string> Words(const char* text) {
  std::istringstream words(text);
  return {std::istream_iterator<std::string>(words), {}};
}

TEST_F(ItemsData, HoldsTogether) {
  Load();
  const Items& items = engine::Asset<Items>("Items");
  for (const std::string& uid : Words(kItems)) EXPECT_TRUE(items.Contains(uid)) << uid;
  for (const std::string& uid : Words(kRecipes)) EXPECT_TRUE(items.GetRecipe(uid)) << uid;

  auto& generator = engine::Asset<ItemGenerator>("ItemGenerator");
  generator.Initialize();
  for (const std::string& uid : generator.GetPickableUids()) {
    const PickableRandom& kind = *generator.Get(uid);
    EXPECT_LE(0, kind.MinCommon) << uid;
    EXPECT_LE(kind.MinCommon, kind.MaxCommon) << uid;
    EXPECT_LE(kind.MaxCommon, static_cast<int>(kind.Items.size())) << uid;
  }

  const engine::Object& tabs = *engine::FindTemplate("Windows/CraftStudiedRecipes")->Child("Tabs");
  for (const Recipe& recipe : items.AllRecipes())
    EXPECT_TRUE(tabs.Child(recipe.Type))
        << recipe.Uid << " is on an unknown tab of recipes.tsv: " << recipe.Type;

  const auto& constructions = engine::Asset<construction::NewConstructions>("NewConstructions");
  const auto& weapons = engine::Asset<player::WeaponModels>("WeaponModels");
  const auto& effects = engine::Asset<player::EffectsData>("EffectsData");
  for (const Item& item : items.All()) {
    const std::string& uid = item.GetUid();
    using enum ThingClass;
    switch (item.Kind) {
      case Build:
        EXPECT_TRUE(constructions.Get(item.OnBuild.Element)) << uid;
        break;
      case Weapon:
      case LongrangedWeapon:
        EXPECT_TRUE(weapons.Get(uid)) << uid;
        break;
      case Food:
      case Water:
      case Consumable:
      case Hat:
      case Cape:
      case Pants:
      case Boots:
        EXPECT_TRUE(effects.GetData(uid)) << uid;
        break;
      case Skin:
        EXPECT_NE(uid.find('.'), std::string::npos) << uid;
        break;
      default:
        break;
    }
  }
  EXPECT_THAT(log, ElementsAre());
}

TEST_F(ItemsData, KnowsEveryBuildingInAllItsTables) {
  using namespace construction;
  const std::set<std::string> setting{"ColliderBarrier", "GhostBoat"};
  const std::set<std::string> found{"LeadersBoard", "LotteryBox",   "DublonChest", "DublonChest2",
                                    "DublonChest3", "DublonChest4", "DublonChest5"};
  const auto& items = engine::Asset<Items>("Items");
  const auto& grid = engine::Asset<Constructions>("Constructions");
  const auto& live = engine::Asset<LiveBgData>("LiveBgData");
  for (const NewConstructionsValue& building : engine::Asset<NewConstructions>("NewConstructions").List) {
    const std::string& uid = building.Uid;
    EXPECT_TRUE(grid.Find(uid)) << uid << " has no row in grid-constructions.tsv";
    if (setting.contains(uid)) continue;
    EXPECT_TRUE(items.Contains(uid)) << uid << " has no row in items.tsv";
    EXPECT_TRUE(live.GetParametersForBuilding(uid)) << uid << " has no row in live-buildings.tsv";
    EXPECT_TRUE(items.GetRecipe(uid) || found.contains(uid)) << uid << " has no row in recipes.tsv";
  }
}

TEST_F(ItemsData, MakesNothingWorseThanItsParts) {
  const auto cost = [](const Item& item) { return item.Cost; };
  const auto good = [](const Item& item) {
    const auto& [remove, health, thirst, hunger, replacement] = item.OnConsume;
    return std::max(health, 0) + std::max(thirst, 0) + std::max(hunger, 0);
  };
  const auto sum = [](const std::vector<core::Ingredient>& parts, const auto& worth) {
    int all = 0;
    for (const core::Ingredient& part : parts) all += worth(*part.Item) * part.Amount;
    return all;
  };
  std::set<int> levels;
  for (const Recipe& recipe : engine::Asset<Items>("Items").AllRecipes()) {
    levels.insert(recipe.Level);
    EXPECT_LE(recipe.Ingredients.size(), 4u) << recipe.Uid;
    EXPECT_GE(sum({recipe.Result}, cost), sum(recipe.Ingredients, cost)) << recipe.Uid;
    const ThingClass kind = recipe.Result.Item->Kind;
    if (kind == ThingClass::Food || kind == ThingClass::Water)
      EXPECT_GE(sum({recipe.Result}, good), sum(recipe.Ingredients, good)) << recipe.Uid;
  }
  const int last = engine::Asset<progression::ExpData>("ExpData").LevelMax();
  for (int level = 1; level <= last; ++level) EXPECT_TRUE(levels.count(level)) << level << " opens nothing";
}

TEST_F(ItemsData, NamesTheRowOfAMistake) {
  Write("settings/Items.json", R"({
    "List": [{"Uid": "Nothing"}, {"Uid": "Rope"}, {"Uid": "Net"}, {"Uid": "Hook"}, {"Uid": "Hook"}],
    "Recipes": {"table": "recipes"}
  })");
  Write("tables/recipes.tsv",
        "Uid\tResult\tIngredients\nRope\tRope:1\tNet:1\nNet\tNet:1\tRope:3\nSail\tNet:1\tYarn:"
        "1\nLine\tNothing:1\tRope:1\n");
  Write("settings/ItemGenerator.json", R"({"Generators": {"table": "pickables"}})");
  Write("tables/pickables.tsv", "Id\tItems\nLog\tRope:1:1:1\nCrate\tRope:-1:1:1|Yarn:1:1:1\n");
  const Items& items = engine::Asset<Items>("Items");
  engine::Asset<ItemGenerator>("ItemGenerator");
  ASSERT_EQ(items.AllRecipes().size(), 1u);  // recipes with a mistake are left out
  EXPECT_EQ(items.AllRecipes()[0].Uid, "Line");
  EXPECT_THAT(
      log, ElementsAre(
               "settings/Items.json: two items are called Hook",
               "tables/recipes.tsv: Sail: no item is called Yarn",
               "tables/recipes.tsv: Net: it is needed to make it",
               "tables/recipes.tsv: Rope: it is needed to make it",
               testing::StartsWith("tables/pickables.tsv: Crate/Items/0: expected an item, its chance"),
               R"(tables/pickables.tsv: Crate/Items/1/Name: expected an item that there is, found "Yarn")"));
}

TEST_F(ItemsData, NamesIconsThatThereAre) {
  const std::regex isIcon(".*(Icon|Icon_id|Image|Picture)");
  for (const std::string& file : engine::files::AuthoredIn("tables")) {
    engine::Json rows{{"table", file.substr(0, file.find('.'))}};
    engine::FillTables(rows, file, engine::RaiseMistake);
    for (const engine::Json& row : rows) {
      const engine::Json cells = row.flatten();
      for (const auto& [column, icon] : cells.items())
        if (icon.is_string() && std::regex_match(column, isIcon))
          EXPECT_TRUE(engine::FindSprite(icon)) << file << ": " << row.front() << column << ": " << icon;
    }
  }
}

TEST_F(ItemsData, FillsTheIslandsWithWhatThereIs) {
  const auto& resources = engine::Asset<world::ResOnIslandData>("ResOnIslandData");
  const auto& boxes = engine::Asset<world::DropContainers>("DropContainers");
  const auto& loot = engine::Asset<world::IslandDropData>("IslandDropData");
  for (const world::Res& kind : resources.All())
    EXPECT_EQ(kind.Tools.empty(), kind.Tool() == ThingUse::None)
        << kind.Type << " needs no tool: " << kind.Tools;
  for (int island = 1; engine::Asset<world::Islands>("Islands").Contains(island); ++island) {
    resources.GetResForIsland({1, island});
    for (const std::string& box : loot.GetDropContainers({1, island})) boxes.Get(box);
  }
  for (const enemies::EnemyModel& enemy : engine::Asset<enemies::EnemyModels>("EnemyModels").GetAll()) {
    const engine::Path body = engine::files::Authored("resources/Enemy/" + enemy.Index.Uid + ".json");
    EXPECT_TRUE(engine::files::Exists(body)) << enemy.Index.Uid << " has no body";
    if (!enemy.ContainerId.empty()) boxes.Get(enemy.ContainerId);
  }
  EXPECT_THAT(log, ElementsAre());  // each look tells what isn't there
}

TEST_F(ItemsData, GiveEveryThingAModelOfItsOwn) {
  std::vector<std::string> missing;
  for (const Item& item : engine::Asset<Items>("Items").All()) {
    const engine::Object* const look = engine::FindLook("Items/" + item.GetUid());
    if (!look || !look->FindBelow<engine::Model>()) missing.push_back(item.GetUid());
  }
  EXPECT_THAT(missing, ElementsAre("Nothing", "LevelUp"));  // these are no things
}

/// The colour of a sea chest tells what is in it.
TEST_F(ItemsData, ASeaChestHasItsColourAfloatAndInTheHandsToo) {
  const auto colours = [](const engine::Object& chest) {
    std::vector<engine::Color> found;
    for (const auto& part : chest.FindBelow<engine::Model>()->GetMesh()->Pieces())
      found.push_back(part.Color);
    return found;
  };
  const engine::Object& hands = *engine::FindTemplate("Player/FirstPersonCamera");
  for (const std::string uid :
       {"DublonChest", "DublonChest2", "DublonChest3", "DublonChest4", "DublonChest5"}) {
    const auto onDeck = colours(*engine::FindTemplate("Construction/" + uid + ".0"));
    EXPECT_THAT(onDeck, testing::Contains(colours(*engine::FindTemplate("Pickables/" + uid)).front())) << uid;
    EXPECT_THAT(onDeck, testing::Contains(colours(*hands.At(uid)).front())) << uid;
  }
}

}  // namespace items_data_test
