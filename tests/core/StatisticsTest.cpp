#include <gmock/gmock.h>

#include <cmath>

#include "game/core/SaveSwitches.hpp"
#include "game/core/Statistics.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/save/SaveFixture.hpp"

namespace statistics_test {

using namespace game::core;
using testing::ElementsAre;
using testing::IsEmpty;

struct Quests : IEarningKeys {
  bool IsEarning(const std::string& key) const override { return key == "player.fishCaught"; }
};

struct Statistics : SaveFixture {
  Statistics() {
    change.Listen(this, &Statistics::OnChange);
    happened.Listen(this, &Statistics::OnHappened);
    event.Listen(this, &Statistics::OnEvent);
    manager->Start();
  }
  ~Statistics() override { engine::LastingValue::ResetAll(); }

  void OnChange(std::string) { story.push_back("change"); }
  void OnHappened(std::string, int total) { story.push_back("happened " + std::to_string(total)); }
  void OnEvent(std::string, StatisticEntry entry) {
    story.push_back("event " + std::to_string(static_cast<int>(entry.Total)));
  }
  static std::vector<double> Values(const StatisticEntry& entry) {
    return {entry.Total, entry.Average, double(entry.Count), entry.Last};
  }

  StatisticsAdd add;
  StatisticsInc inc;
  StatisticEvent event;
  StatisticsChange change;
  StatisticsHappened happened;
  StatisticsSet set;
  Quests quests;
  const engine::Owned<StatisticsManager> manager =
      MadeIn<StatisticsManager>(*services, add, inc, event, change, happened, set, As<IEarningKeys>(quests));
  std::vector<std::string> story;
};

TEST_F(Statistics, AnnounceAnIncreaseTwice) {
  manager->Listen("player.death");
  inc.Fire("player.death");
  EXPECT_THAT(story, ElementsAre("change", "happened 1", "event 1", "change", "event 1"));
  manager->Unlisten("player.death");
  manager->Unlisten("player.death");
  story.clear();
  inc.Fire("player.death");
  EXPECT_THAT(story, ElementsAre("change", "happened 2", "change"));
  EXPECT_THAT(Values(manager->GetLocalEntry("player.death")), ElementsAre(2, 1, 2, 1));
  EXPECT_EQ(manager->Get("player.death"), 2);
}

TEST_F(Statistics, KeepTotalAverageCountAndLast) {
  add.Fire("time", 2);
  add.Fire("time", 4.9);
  EXPECT_THAT(Values(manager->GetLocalEntry("time")), ElementsAre(6.9, 2, 2, 4.9));
  EXPECT_EQ(story.back(), "happened 6");
  EXPECT_EQ(manager->Get("time"), 0);
  set.Fire("time", -2.9);
  EXPECT_THAT(Values(manager->GetLocalEntry("time")), ElementsAre(-2.9, -2.9, 1, -2.9));
  EXPECT_EQ(story.back(), "happened -2");
  EXPECT_THAT(Values(manager->GetLocalEntry("unknown")), ElementsAre(0, 0, 1, 0));
  EXPECT_FALSE(manager->IsLocalEntry("unknown"));
}

TEST_F(Statistics, OutliveARestart) {
  inc.Fire("launch");
  manager->ClearLocalEntry("launch");
  manager->ClearLocalEntry("unknown");
  inc.Fire("launch");  // after an empty entry there is no average
  manager->SaveLocal();
  manager->SaveGlobal();
  EXPECT_EQ(data->GetString("Player.Statistic"), R"({"_keys":["launch"],"_values":[2.0]})");
  manager->ClearLocalEntry("launch");
  manager->Start();
  const StatisticEntry entry = manager->GetLocalEntry("launch");
  EXPECT_TRUE(std::isnan(entry.Average));
  EXPECT_EQ(entry.Count, 1);
  EXPECT_THAT(Values(*manager->GetGlobalEntry("launch")), ElementsAre(3, 1, 2, 2));
  EXPECT_FALSE(manager->GetGlobalEntry("unknown"));

  manager->ClearAll();
  EXPECT_EQ(data->GetString("Player.GlobalStatistic"), R"({"_keys":[],"_values":[]})");
}

TEST_F(Statistics, StandStillInTheSandboxWhereTheyEarnSomething) {
  game::core::SaveSwitches::SandboxEnabled = true;
  inc.Fire("player.fishCaught");
  add.Fire("player.fishCaught", 2);
  EXPECT_THAT(story, IsEmpty());
  set.Fire("player.fishCaught", 3);
  inc.Fire("other");
  EXPECT_EQ(manager->GetLocalEntry("player.fishCaught").Total, 3);
  EXPECT_EQ(manager->Get("other"), 1);
}

}  // namespace statistics_test
