// Where "Show me" leads from the journal.
#include <glm/geometric.hpp>

#include "game/items/AddInventory.hpp"
#include "game/items/BackpackPanel.hpp"
#include "game/player/Movement.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/ShowQuest.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;

struct ShowMe : Homestead {
  static int Windows() { return Get<ui::WindowsController>().OpenWindows(); }
  static void Press(const std::string& errand) {
    const quests::Quest& quest = *Get<quests::QuestsDatabase>().Get(errand);
    quests::QuestsNewManager::QuestJson row{.Uid = errand};
    for (const quests::QuestConditionEntry& each : quest.Conditions)
      row.Conditions.push_back({.Icon = each.KeyIcon, .Key = each.Key, .Max = each.Value});
    EXPECT_TRUE(Get<quests::ShowQuest>().IsButtonShowForQuest(row)) << errand;
    Get<quests::ShowQuest>().OnShow(row);
    Play(1);
  }
  static std::string Opened() {
    const std::string name = Windows() > 1 && Stations().Current ? Stations().Current->Name() : "";
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.5);
    return name;
  }
};

TEST_F(ShowMe, LeadsToWaterOrToWhereItComesFrom) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  backpack->ClearAll();
  Build("Table");  // a table fills bottles as well
  Build("RainCatcher", 3);
  Press("Kitchen.Sips");
  EXPECT_EQ(Opened(), "RainCatcher");
  Put(*Build("SmallChest", 0).StorageInput, 0, "Bottle", 1);
  Press("Kitchen.Sips");
  EXPECT_EQ(Opened(), "SmallChest");
  Put(*backpack->Storage, 2, "Bottle", 1);
  Press("Kitchen.Sips");
  EXPECT_TRUE(backpack->Storage->Cells()[2]->Selected);
}

TEST_F(ShowMe, OpensThePocketInWhichItLies) {
  Get<items::AddInventory>().AddInventoryLevel();
  auto& backpacks = Get<items::PlayerBackpacksManager>();
  for (const bool isInFirst : {false, true}) {
    backpacks.GetLargeBackpack()->ClearAll();
    items::IStorage& pocket = *(isInFirst ? backpacks.GetFirstStorage() : backpacks.GetSecondStorage());
    Put(pocket, 0, "Bottle", 1);
    Press("Kitchen.Sips");
    EXPECT_TRUE(pocket.Cells()[0]->Selected);
    const auto& panel = Get<items::UIInventoryPanelWithPlayerBackpacks>();
    EXPECT_EQ(panel.Owner().At("Rooms/Pockets")->IsActive(), isInFirst);
    Opened();
  }
}

TEST_F(ShowMe, LooksAtTreesAndTrapsAndPicksNothing) {
  Make(Build("TreePlanter", 4.5f), "Tree");
  Build("LobsterTrap", -3);
  Later(10'000);
  const auto owned = Owned();
  for (const auto& [errand, station] : {std::pair("Home.Log", "TreePlanter"), {"Home.Crab", "LobsterTrap"}}) {
    Press(errand);
    EXPECT_EQ(Windows(), 1) << errand;
    const auto& player = Get<player::Movement>();
    const glm::vec3 way = stations::UIStationComponent::OfType(station)->Owner().Position() +
                          glm::vec3(0, 0.8f, 0) - player.CameraPosition();
    EXPECT_GT(glm::dot(glm::normalize(way), player.CameraForward()), 0.99f) << errand;
  }
  EXPECT_EQ(Owned(), owned);
}

}  // namespace
