#include <gmock/gmock.h>

#include <map>
#include <set>

#include "engine/base/Random.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Template.hpp"
#include "game/bundles/Resources.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/Items.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using namespace game::items;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

struct Generated : Authoring {
  Generated() { engine::Chance().Seed(1); }
  static ItemGenerator Of(const std::string& kinds) {
    ItemGenerator generator = *engine::FromText<ItemGenerator>(R"({"Generators": [)" + kinds + "]}");
    generator.Initialize();
    return generator;
  }
  template <class Draw>
  static std::map<std::string, int> Count(int times, Draw draw) {
    std::map<std::string, int> counts;
    for (int time = 0; time < times; ++time) ++counts[draw()];
    return counts;
  }
};

TEST_F(Generated, KindsComeByTheirChances) {
  const ItemGenerator generator = Of(R"(
      {"Id": "Often", "ChanceToSpawn": 3, "Items": ["Log:1:1:1", "Plank:1:1:1", "Rope:1:1:1"]},
      {"Id": "Along", "ChanceToSpawn": -1, "Items": ["Log:1:1:1", "Plank:1:1:1", "Rope:1:1:1"]},
      {"Id": "Never", "ChanceToSpawn": 0},
      {"Id": "Rare", "Items": ["Log:1:1:1"]},
      {"Id": "Ashore", "TypePickable": 1, "ChanceToSpawn": 100})");
  const auto counts = Count(4000, [&] { return generator.Get()->Id; });
  EXPECT_EQ(counts.size(), 2u);
  EXPECT_NEAR(counts.at("Often"), 3000, 120);
  EXPECT_EQ(Count(20, [&] { return generator.GetUnique()->Id; }).size(), 1u);
  EXPECT_EQ(generator.GetUnique()->Id, "Along");
  EXPECT_THAT(Count(20, [&] { return generator.GetForNotMining()->Id; }),
              ElementsAre(std::pair<const std::string, int>("Often", 20)));
  EXPECT_THAT(generator.GetPickableUids(), ElementsAre("Often", "Along", "Never", "Rare"));
  EXPECT_TRUE(generator.GetPickableForIsland("Ashore"));
  EXPECT_FALSE(generator.GetPickableForIsland("Rare"));

  const ItemGenerator nothing = Of("");
  EXPECT_FALSE(nothing.Get() || nothing.GetUnique() || nothing.GetForNotMining());
}

TEST_F(Generated, ALessonGetsThreeOfWhatItAsksForThenFourKindsByChance) {
  ItemGenerator generator = Of(R"({"Id": "Log", "ChanceToSpawn": 0}, {"Id": "Leaf"})");
  std::string drawn;
  for (int draw = 0; draw < 10; ++draw) drawn += generator.GetForLesson("Log")->Id + " ";
  EXPECT_EQ(drawn, "Log Log Log Leaf Leaf Leaf Leaf Log Log Log ");
  EXPECT_EQ(generator.GetForLesson("Fern")->Id, "Leaf") << "it grows ashore";
}

TEST_F(Generated, SpecialChestsFallBackWithAWordInTheLog) {
  const ItemGenerator generator = Of(R"(
      {"Id": "Small", "TypePickable": 2, "ChanceToSpawn": 0.4}, {"Id": "Large", "TypePickable": 2, "ChanceToSpawn": 0.4},
      {"Id": "Coins", "TypePickable": 4, "ChanceToSpawn": 2})");
  EXPECT_EQ(generator.GetRandomSpecial(TypeGeneratedItems::Strange), "Coins");
  EXPECT_THAT(log, IsEmpty());
  EXPECT_EQ(generator.GetRandomSpecial(TypeGeneratedItems::Special), "Small");
  EXPECT_EQ(generator.GetRandomSpecial(TypeGeneratedItems::Special2), "");
  EXPECT_EQ(log.size(), 2u);
}

TEST_F(Generated, APickableHoldsDifferentThings) {
  const ItemGenerator generator = Of(R"(
      {"Id": "Two", "MinCommon": 2, "MaxCommon": 2, "Items": ["Log:10:2:4", "Rope:10:1:1", "Cloth:1:1:1"]},
      {"Id": "Some", "MaxCommon": 3, "Items": ["Log:1:1:1", "Rope:1:1:1", "Cloth:1:1:1"]},
      {"Id": "Hopeless", "MinCommon": 2, "MaxCommon": 2, "Items": ["Log:0:1:1", "Rope:1:1:1", "Cloth:0:1:1"]})");
  std::set<size_t> sizes;
  std::set<int> logs;
  for (int draw = 0; draw < 200; ++draw) {
    const auto two = generator.Get("Two")->GetEntries();
    ASSERT_EQ(two.size(), 2u);
    EXPECT_NE(two[0], two[1]);
    if (two[0]->Name == "Log") logs.insert(two[0]->Count());
    sizes.insert(generator.Get("Some")->GetEntries().size());
  }
  EXPECT_THAT(logs, ElementsAre(2, 3, 4));
  EXPECT_THAT(sizes, ElementsAre(1, 2));
  EXPECT_EQ(generator.Get("Hopeless")->GetEntries().size(), 1u);
}

TEST_F(Generated, ANewcomerFindsOnlyWhatIsForTheLevel) {
  ItemGenerator generator = Of(R"(
      {"Id": "Leaf", "Items": ["Log:1:1:1"]}, {"Id": "Planks", "ChanceToSpawn": 100, "Items": ["Plank:1:1:1::2"]},
      {"Id": "Crate", "MinCommon": 3, "MaxCommon": 3, "ChanceToSpawn": 0.1,
       "Items": ["Log:1:1:1", "Cloth:100:1:1::2", "Rope:1:1:1"]})");
  const auto draw = [&] { return generator.Get()->Id; };
  ItemEntry::PlayerLevel = 1;
  EXPECT_FALSE(Count(200, draw).contains("Planks"));
  EXPECT_EQ(generator.Get("Crate")->GetEntries().size(), 2u);
  ItemEntry::PlayerLevel = 2;
  EXPECT_TRUE(Count(200, draw).contains("Planks"));
  EXPECT_EQ(generator.Get("Crate")->GetEntries().size(), 3u);
}

TEST_F(Generated, EverythingThatDriftsByCanBeSeenAndKept) {
  const auto& items = engine::Asset<Items>("Items");
  const auto& generator = engine::Asset<ItemGenerator>("ItemGenerator");
  const auto& fixed = engine::Asset<Pickables>("Pickables");
  std::vector<const IPickable*> kinds;
  for (const auto& kind : fixed.List) kinds.push_back(&kind);
  for (const char* const uid : {"Log", "PalmLeaf", "Trash", "Plank", "EmptyBottle", "Coconut", "Barrel",
                                "Crate", "Suitcase", "MessageBottle", "GlassFloat", "Flotsam", "DublonChest",
                                "DublonChest2", "DublonChest3", "DublonChest4", "DublonChest5", "Dublon"})
    kinds.push_back(generator.Get(uid));
  for (const IPickable* const kind : kinds) {
    ASSERT_TRUE(kind);
    using game::bundles::ResourceManager;
    EXPECT_THAT(ResourceManager::GetSameUidPrefabs(game::bundles::ResourceFolders::Pickables, kind->Uid()),
                testing::Not(IsEmpty()));
    for (const ItemEntry* const entry : kind->GetEntries())
      EXPECT_TRUE(items.Contains(entry->Name) || entry->Name == "DiaryRecord") << entry->Name;
  }
  EXPECT_THAT(log, IsEmpty());
}

}  // namespace
