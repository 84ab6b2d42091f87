// What one had better take along for the story, told on the map before one sails.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/MapSwimWindows.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Journal.hpp"
#include "game/story/RequiredItems.hpp"
#include "tests/stations/Homestead.hpp"

namespace required_items_test {

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

struct RequiredItems : Homestead {
  RequiredItems() {
    constexpr double kQuestsCome = 5;
    Play(kQuestsCome);
  }
  static void Begin(const std::string& quest) {
    Get<quests::QuestManager>().Clear();
    Get<quests::QuestSignals>().Awake.Fire(quest);
    Play(0.1);
  }
  /// What to take along to this island, such as "Wire 2/6".
  static std::vector<std::string> For(int island) {
    std::vector<std::string> told;
    for (const auto& [wanted, has] : Get<story::RequiredItemFinder>().For(island))
      told.push_back(engine::Format("{0} {1}/{2}", wanted.Thing.Uid, has, wanted.Amount));
    return told;
  }
  static void Give(const char* thing, int number) {
    Get<core::AddItemGroup>().Fire({.Items = {{thing, number}}});
  }
};

TEST_F(RequiredItems, AreThoseThatTheStoryWillAskFor) {
  const struct {
    const char* Quest;
    int Island;
    std::vector<std::string> Wanted;
  } kJourneys[] = {
      {"BunkerDiary1", 3, {}},  // the bunker's card is found on the island
      {"BunkerDiary8", 8, {"MetalSheet 0/2", "Wire 0/6", "Gear 0/2", "Leather 0/2", "Rope 0/6", "Glass 0/2"}},
      {"BunkerDiary11", 13, {"Sulfur 0/8", "Coal 0/10", "Rope 0/4"}},
      {"BunkerDiary27", 6, {"Battery 0/1", "Circuit 0/1", "Wire 0/8"}},
      {"BunkerDiary35", 14, {"Battery 0/1", "Wire 0/6"}},
      {"BunkerDiary40", 9, {"Steel 0/1", "Beam 0/4", "MetalSheet 0/2", "Rope 0/10"}},
      {"BunkerDiary45", 12, {"Motor 0/1", "Fuel 0/3", "Battery 0/2"}}};
  for (const auto& [quest, island, wanted] : kJourneys) {
    Begin(quest);
    EXPECT_EQ(For(island), wanted) << quest;
    EXPECT_THAT(For(island + 1), IsEmpty()) << "another island";
  }
  Give("Fuel", 2);
  EXPECT_THAT(For(12), ElementsAre("Motor 0/1", "Fuel 2/3", "Battery 0/2"));
  Get<save::GameDataSaver>().Add("repair.RadioGenerator");
  EXPECT_THAT(For(12), IsEmpty());
}

TEST_F(RequiredItems, AreToldInTheJournalWhileTheyAreNeeded) {
  const auto isTold = [] {
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.5);
    Get<ui::WindowsController>()
        .Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>()
        .Fire({.Tab = story::TabNames::MainQuests});
    Play(0.5);
    return std::ranges::any_of(engine::World::FindAll<engine::Label>(), [](const engine::Label* label) {
      return engine::Contains(label->GetText(), "a motor, fuel and two batteries");
    });
  };
  Begin("BunkerDiary45");
  EXPECT_TRUE(isTold());
  Get<save::GameDataSaver>().Add("repair.RadioGenerator");
  EXPECT_FALSE(isTold());
}

TEST_F(RequiredItems, AreAskedAboutOnTheMapUntilAllAreThere) {
  const engine::Object* popup = nullptr;
  const auto isAsked = [&] {
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.5);
    Get<map::MapSwimWindows>().OpenWindow(map::PathOwner::Player, {core::MapPointType::Island, 13}, nullptr);
    Play(0.5);
    EXPECT_TRUE(engine::World::FindByName("SwimIsland(Clone)"));
    popup = engine::World::FindByName("IslandConditions(Clone)");
    return popup && popup->IsActive();
  };
  Give("Boat", 1);
  EXPECT_FALSE(isAsked());
  Begin("BunkerDiary11");
  EXPECT_TRUE(isAsked());
  Give("Sulfur", 8);
  Give("Coal", 10);
  items::IStorage& chest = *Build("SmallChest").Storages.front();
  Put(chest, 0, "Coal", 5);
  Put(chest, 1, "Rope", 7);
  EXPECT_TRUE(isAsked());
  EXPECT_THAT(popup->At("Main/Panel/Content/Own")->Find<engine::Label>()->GetText(),
              testing::EndsWith("\n<b>Chest</b>: Rope (7)"));
  Give("Rope", 4);
  EXPECT_FALSE(isAsked());
}

}  // namespace required_items_test
