#include <gmock/gmock.h>

#include "game/quests/QuestManager.hpp"
#include "game/quests/SavedQuests.hpp"
#include "game/save/UpdateManager.hpp"
#include "tests/save/LifeFixture.hpp"

namespace update_manager_test {

using namespace game;
using save::UpdateManager;
using testing::ElementsAre;
using testing::IsEmpty;

using Times = core::SerializableDictionary<std::int64_t>;

struct Update : LifeFixture {
  /// Stores a save of this version, in which half of the plane is repaired, and brings it up to date.
  void SaveOf(const std::string& version, const std::vector<std::string>& startedQuests) {
    Start();
    Game().Load();
    Player().Level = 3;
    Player().Name = "Ann";
    Get<items::ContainersFactory>()
        .Stack(Get<items::ContainersFactory>().Container("AirplaneBroken", 3))
        ->Put(core::ThingType{"Log"}, 2);
    Game().Save(false, "test");
    auto player = *Stored().GetObject<save::PlayerJson>("Player.Data");
    for (auto& storage : player.Containers)
      if (storage.U == "AirplaneBroken") storage.C[1] = {"Rivets", 8, 0, false};
    Stored().SetObject("Player.Data", player);
    Stored().SetObject("save.started.event.quests", quests::QuestsForSave{startedQuests});
    Stored().SetObject("Quests.Progress", quests::QuestsJson{{{.U = "RepairBunker"}, {.U = "Fish"}}});
    Times times;
    times["Tree"] = 1;
    Stored().SetObject("destroy.times.save", times);
    Stored().SetString("Save.Version", version);
    Stored().Save(false);
    engine::LastingValue::ResetAll();
    Start();
    Get<save::GameDataSaver>().Add("repair.AirplaneBroken");
    Get<UpdateManager>().CheckUpdateGame();
  }
  std::vector<std::string> Started() {
    return Stored().GetObject("save.started.event.quests", quests::QuestsForSave()).Quests;
  }
  /// What lies in the plane: "Rivets" before the step that makes them nails.
  std::string InPlane() {
    for (const auto& storage : Stored().GetObject("Player.Data", save::PlayerJson()).Containers)
      if (storage.U == "AirplaneBroken") return storage.C[1].U;
    return "";
  }
};

TEST_F(Update, TakesTheStepsThatASaveHasNotTaken) {
  const struct {
    std::string version;
    bool isUpdateGame, isRegrown;
    std::string inPlane;
    double planeRepairs;
  } cases[] = {{"1.200.0", false, false, "Rivets", 0}, {"1.199.3", false, false, "Rivets", 0},
               {"1.194", false, false, "Nails", 0},    {"1.175", false, true, "Nails", 0},
               {"1.160.2", true, true, "Nails", 0},    {"abc", true, true, "Nails", 1},
               {"1.120", true, true, "Nails", 2}};
  for (const auto& save : cases) {
    SCOPED_TRACE(save.version);
    SaveOf(save.version, {"PreEndTutorial"});
    EXPECT_EQ(*UpdateManager::IsUpdateGame, save.isUpdateGame);
    const std::int64_t halfADayAgo = Get<core::BaseTimeProvider>().GetSeconds() - 43'200;
    EXPECT_EQ(Stored().GetObject("destroy.times.save", Times())["Tree"], save.isRegrown ? halfADayAgo : 1);
    EXPECT_EQ(InPlane(), save.inPlane);
    for (const auto& count : *quests::QuestManager::OnLoad) count();
    EXPECT_EQ(Get<core::StatisticsManager>().GetLocalEntry("repair.AirplaneBroken").Total, save.planeRepairs);
  }
}

TEST_F(Update, CountsTheVersionsOfIphonesByThemselves) {
  const struct {
    int version;
    std::string name, inPlane;
  } cases[] = {{80, "Player", "Rivets"}, {87, "Ann", "Nails"}, {92, "Ann", "Nails"}, {93, "Ann", "Rivets"}};
  for (const auto& save : cases) {
    SCOPED_TRACE(save.version);
    SaveOf("1.200.0", {"PreEndTutorial"});
    Get<UpdateManager>().CustomOldVersionIOS(save.version);
    EXPECT_EQ(Stored().GetObject("Player.Data", save::PlayerJson()).Name, save.name);
    EXPECT_EQ(InPlane(), save.inPlane);
  }
}

TEST_F(Update, EndsWithTheFirstSaveOfTheGame) {
  SaveOf("1.175", {});
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Player().Name, "Ann");
  Game().Save(false, "test");
  Times times;
  times["Tree"] = 1;
  Stored().SetObject("destroy.times.save", times);
  Start();
  Get<UpdateManager>().CheckUpdateGame();
  EXPECT_EQ(Stored().GetObject("destroy.times.save", Times())["Tree"], 1);
}

TEST_F(Update, SendsHomeWhoWasAboutToRepairTheBunker) {
  SaveOf("1.120", {"PreEndTutorial"});
  EXPECT_TRUE(*UpdateManager::IsBunkerUpdateGame);
  EXPECT_EQ(run->Get<player::PlayerManager>().GetPlayerJson()->Name, "Player");
  EXPECT_EQ(Stored().GetObject("Quests.Progress", quests::QuestsJson()).Quests.size(), 1u);
  EXPECT_EQ(Get<map::PlayerPositionManager>().GetState(), core::PositionType::Anchor);
}

TEST_F(Update, BeginsAnewBeforeTheEndOfAnOldTutorial) {
  SaveOf("1.120", {"TakeHook"});
  EXPECT_FALSE(Stored().Has("Player.Data"));
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Player().Level, 0);
  EXPECT_EQ(Player().Dublon, 20);
  EXPECT_TRUE(Get<items::ContainersFactory>().Belt()->Find("Hook"));
}

TEST_F(Update, LeavesANewPlayerAlone) {
  Start();
  Get<UpdateManager>().CheckUpdateGame();
  EXPECT_FALSE(Stored().Has("Player.Data"));
  EXPECT_TRUE(run->Get<player::PlayerManager>().IsNewPlayer());
}

}  // namespace update_manager_test
