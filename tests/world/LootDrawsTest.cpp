// What lies in a box is drawn from the table of loot.
#include <gmock/gmock.h>

#include "engine/base/Random.hpp"
#include "game/world/DropContainerComponent.hpp"
#include "game/world/DropContainers.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using namespace game::world;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct LootDraws : Authoring {
  LootDraws() { engine::Chance().Seed(1); }
  static DropContainers Table(const std::string& rows) {
    return engine::FromText<DropContainers>(R"({"_containers": [)" + rows + "]}").value();
  }
  static std::string Names(const DropContainers::Prizes& prizes) {
    std::string names;
    for (const auto& prize : prizes) names += prize.Item + " ";
    return names;
  }
};

TEST_F(LootDraws, ABoxHoldsDifferentThingsAndOneHat) {
  const DropContainers table = Table(R"({"Uid": "Open", "Content": {"MinCommon": 2, "MaxCommon": 4, "Items": [
    "Log:30:2:3", "Log:30:1:1", "Nothing:9:1:1",
    "PalmHat:20:1:1", "LeatherHat:20:1:1", "Rope:5:1:1"]}})");
  std::map<std::string, int> boxes;
  for (int box = 0; box < 500; ++box) {
    const auto entries = table.Get("Open").Content.GetEntries();
    EXPECT_LE(entries.size(), 4u);
    std::set<std::string> names;
    for (const auto& entry : entries) EXPECT_TRUE(names.insert(entry.Name).second) << entry.Name;
    EXPECT_FALSE(names.contains("PalmHat") && names.contains("LeatherHat"));
    for (const std::string& name : names) ++boxes[name];
  }
  EXPECT_FALSE(boxes.contains("Nothing"));
  EXPECT_GT(boxes["Log"], boxes["Rope"]);
  EXPECT_GT(boxes["Rope"], 0);
  EXPECT_THAT(log, ElementsAre());
}

TEST_F(LootDraws, MistakesInTheTableAreToldAndDoNoHarm) {
  const DropContainers table = Table(R"(
    {"Uid": "First", "Content": {"MinCommon": 5, "MaxCommon": 5, "Items": ["Log:1:1:1", "Rope:1:1:1"]}},
    {"Uid": "Open", "Content": {"Items": ["Nothing:1:1:1"]}})");
  EXPECT_EQ(table.Get("First").Content.GetEntries().size(), 2u);
  EXPECT_THAT(log, ElementsAre(HasSubstr("check your 'Containers' table")));
  EXPECT_TRUE(table.Get("Open").Content.GetEntries().empty());

  DropContainerComponent& unknown = engine::Object::Make("Box").Add<DropContainerComponent>();
  unknown.Uid = "Lost";
  EXPECT_EQ(table.Get("Lost").Uid, "First");
  EXPECT_EQ(table.Get(unknown).Uid, "Open");
  EXPECT_EQ(table.Get(TypeDropContainers::ArmyBox).Uid, "Open");
  EXPECT_EQ(log.size(), 4u);

  Write("settings/DropContainers.json",
        R"({"_containers": [{"Uid": "Old", "Content": {"Items": ["Trumpet:1:1:1", "Rope:1:1:1"]}},
            {"Uid": "Never", "Content": {"Items": ["Rope:0:1:1"]}}]})");
  EXPECT_EQ(engine::Asset<DropContainers>("DropContainers").GetAllPrizes("Old").size(), 1u);
  EXPECT_THAT(log, Contains(HasSubstr("an item that there is")));
  EXPECT_THAT(log.back(), HasSubstr("too little to draw for Never"));
}

TEST_F(LootDraws, WhatIsForLaterLevelsWaitsInEveryDraw) {
  const DropContainers table =
      Table(R"({"Uid": "Chest", "Content": {"MinCommon": 2, "MaxCommon": 2, "Items": [
    "Log:1:1:1", "Steel:99:1:1:false:9"]}}, {"Uid": "Late", "Content": {"Items": ["Steel:1:1:1:false:9"]}})");
  game::items::ItemEntry::PlayerLevel = 8;
  const DropContainerModel& chest = table.Get("Chest");
  EXPECT_EQ(chest.Content.GetEntries().size(), 1u);
  EXPECT_EQ(DropGroupManager::GetRandomDrop(chest).size(), 1u);
  EXPECT_EQ(Names(table.GetRandomPrizesFromContainer("Chest")), "Log Log ");
  EXPECT_EQ(Names(table.GetRarePrizesFromContainerChance("Chest", 1, 99)), "Log ");
  EXPECT_EQ(Names(table.GetRarePrizesFromContainer("Chest", 1, 1)), "Log ");
  EXPECT_EQ(Names(table.GetAllPrizes("Chest")), "Log ");
  EXPECT_EQ(Names(table.GetAllPrizes("Late")), "Steel ") << "no chest is empty";
  EXPECT_TRUE(log.empty());
}

TEST_F(LootDraws, PrizesComeAsOftenAsTheyWeigh) {
  const DropContainers table =
      Table(R"({"Uid": "Trophies", "Content": {"MinCommon": 2, "MaxCommon": 9, "Items": [
    "Fish:75:1:3", "Rope:25:2:2"]}})");
  std::map<std::string, int> drawn;
  std::set<int> quantities;
  for (int time = 0; time < 1000; ++time)
    for (const auto& prize : table.GetRandomPrizesFromContainer("Trophies")) {
      ++drawn[prize.Item];
      if (prize.Item == "Fish") quantities.insert(prize.Quantity);
    }
  EXPECT_EQ(drawn["Fish"] + drawn["Rope"], 2000);
  EXPECT_NEAR(drawn["Fish"], 1500, 90);
  EXPECT_THAT(quantities, ElementsAre(1, 2, 3));
}

TEST_F(LootDraws, TheRarestAreShownFirstAndOthersAfterSomeLooks) {
  const DropContainers table = Table(R"({"Uid": "Safe", "Content": {"Items": [
    "Log:40:1:1", "Rope:4:1:1", "Steel:2:1:1", "Nothing:1:1:1"]},
    "AddContent": {"Items": ["Gear:3:1:1", "Cloth:9:1:1", "Glass:8:1:1"]}},
    {"Uid": "Small", "Content": {"Items": ["Log:4:1:1", "Rope:3:1:1", "Steel:2:1:1", "Gear:1:1:1"]}})");
  const std::pair<int, const char*> looks[] = {{1, "Steel Gear Rope "},
                                               {2, "Steel Gear Rope "},
                                               {3, "Glass Cloth Log "},
                                               {5, "Glass Cloth Log "},
                                               {6, "Steel Gear Rope "}};
  for (const auto& [look, names] : looks)
    EXPECT_EQ(Names(table.GetRarePrizesFromContainer("Safe", 3, look)), names) << look;
  EXPECT_EQ(Names(table.GetRarePrizesFromContainer("Small", 3, 3)), "Steel Rope Log ");

  const auto rare = table.GetRarePrizesFromContainerChance("Safe", 4, 4);  // filled up with repetitions
  EXPECT_EQ(rare.size(), 4u);
  EXPECT_THAT(Names(rare), testing::Not(HasSubstr("Log")));
}

TEST_F(LootDraws, ASeaChestHoldsOneThingOfEachGroup) {
  const DropContainers table = Table(R"({"Uid": "DublonChest", "Content": {"Items": [
    "Log:0.4:2:4", "Rope:0.4:1:9",
    "Dublon:1:3:6", "Bandage:1:1:2"]}})");
  std::string names;
  for (const auto& entry : DropGroupManager::GetRandomDrop(table.Get("DublonChest")))
    names += entry.Name + " ";
  EXPECT_EQ(names, "Log Bandage Dublon ");
  const auto span = DropGroupManager::ScoreOrdinary(table.Get("DublonChest"));
  EXPECT_EQ(std::pair(span.Min, span.Max), std::pair(1, 9));
  EXPECT_EQ(DropGroupManager::ScoreRare(table.Get("DublonChest")).Max, 0);
}

}  // namespace
