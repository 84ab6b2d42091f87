// Groups of players for trials.
#include <gmock/gmock.h>

#include "game/analytics/AbTestManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace trials_test {

using namespace game;
using analytics::AbTestManager;
using core::AbTestGroupName;

struct Trials : GameFixture {
  void Author(const std::string& rows) const {
    Write("tables/ab-tests.tsv", "Name\tIsActive\tDefaultGroup\tGroups\n" + rows);
  }
  static AbTestGroupName Group(const std::string& test) { return Get<AbTestManager>().GetGroupForTest(test); }
};

TEST_F(Trials, AreDrawnOnceAndKept) {
  Author(
      "never\ttrue\tCoins_6\tCoins_3:0|Video_coins:100\n"
      "empty\ttrue\tCoins_6\t\n"
      "idle\tfalse\tDiscount\tNo_Discount:100\n");
  Enter("Game");
  EXPECT_EQ(Group("never"), AbTestGroupName::Video_coins);
  EXPECT_EQ(Group("empty"), AbTestGroupName::Coins_6);
  EXPECT_EQ(Group("idle"), AbTestGroupName::Discount);
  EXPECT_EQ(Group("unknown"), AbTestGroupName::NotRecognized);
  for (const AbTestGroupName next : {AbTestGroupName::Coins_3, AbTestGroupName::Video_coins}) {
    Get<AbTestManager>().NextTest("never");
    EXPECT_EQ(Group("never"), next);
  }

  // The new settings draw other groups, but the player keeps his. A trial that isn't active any more gives
  // its default group.
  const auto later = engine::FromText<analytics::AbTestSetting>(R"({"tests": [
      {"Name": "never", "IsActive": true, "Groups": [{"Name": "Coins_3", "Percent": 100}]},
      {"Name": "empty", "DefaultGroup": "Coins_3", "Groups": [{"Name": "Coins_6", "Percent": 100}]}]})");
  engine::Container restarted(&engine::Scenes::Services());
  restarted.BindInstance(*later);
  restarted.Bind<AbTestManager>();
  const auto& groups = restarted.Get<AbTestManager>();
  EXPECT_EQ(groups.GetGroupForTest("never"), AbTestGroupName::Video_coins);
  EXPECT_EQ(groups.GetGroupForTest("empty"), AbTestGroupName::Coins_3);
}

TEST_F(Trials, DividePlayersAsAuthored) {
  Author("gacha_chest_coins\ttrue\tCoins_3\tCoins_3:25|Coins_6:75|Video_coins:0\n");
  Enter("Game");
  const auto players = Get<AbTestManager>().RandomTest();
  EXPECT_NEAR(players.at(AbTestGroupName::Coins_3), 25'000, 1000);
  EXPECT_NEAR(players.at(AbTestGroupName::Coins_6), 75'000, 1000);
  EXPECT_EQ(players.size(), 2u);
}

}  // namespace trials_test
