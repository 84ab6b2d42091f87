// When the player is warned of hunger and thirst.
#include <gmock/gmock.h>

#include "game/items/Items.hpp"
#include "game/player/LowStatusManager.hpp"
#include "tests/container/MadeOf.hpp"

namespace {

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

struct LowStatus : testing::Test {
  LowStatus() {
    alerts.Listen(this, &LowStatus::OnAlert);
    statuses->Hunger.Value = statuses->Thirst.Value = 100;
  }
  void OnAlert(const std::string& uid) { told.push_back(uid); }
  std::vector<std::string> After(int frames) {
    told.clear();
    while (frames--)
      if (!warner->IsPaused()) warner->Step();
    return told;
  }
  std::vector<std::string> Take(int hunger, int thirst) {
    told.clear();
    items::Item meal;
    meal.OnConsume = {.Thirst = thirst, .Hunger = hunger};
    consume.Fire(meal);
    return told;
  }

  player::StatusesSettings settings{
      .Settings = {{.Uid = "Health"}, {.Uid = "Hunger", .Alerts = {50, 20}}, {.Uid = "Thirst"}},
      .RespawnsSettings = {}};
  const engine::Owned<player::PlayerStatus> statuses = MadeOf<player::PlayerStatus>(settings);
  player::EventParams params{{{"Hunger", "", 0.3f, "Low"},
                              {"Hunger", "", 0.1f, "VeryLow"},
                              {"Hunger", "", 0.6f, "Soon"},
                              {"Thirst", "", 0.1f, "Low"}}};
  core::AlertsShow alerts;
  core::Consume consume;
  core::Pause pause;
  const engine::Owned<player::LowStatusManager> warner =
      MadeOf<player::LowStatusManager>(*statuses, params, alerts, consume, pause);
  std::vector<std::string> told;
};

TEST_F(LowStatus, WarnsOnceAtEachThreshold) {
  EXPECT_THAT(After(5), IsEmpty());
  statuses->Hunger.Value = 5;
  pause.Fire(true);
  EXPECT_THAT(After(5), IsEmpty());
  pause.Fire(false);
  EXPECT_THAT(After(1), ElementsAre("HungerLow"));
  EXPECT_THAT(After(5), ElementsAre("HungerVeryLow", "HungerSoon"));
}

TEST_F(LowStatus, AMealMakesItWarnAgainOfWhatItLiftsThePlayerAbove) {
  statuses->Hunger.Value = 5;
  After(5);
  EXPECT_THAT(Take(0, 0), IsEmpty());
  EXPECT_THAT(After(5), IsEmpty());
  EXPECT_THAT(Take(30, 0), IsEmpty());
  EXPECT_THAT(After(5), ElementsAre("HungerLow", "HungerVeryLow"));
}

TEST_F(LowStatus, TellsOfOneEmptyStatusUntilSomethingIsTaken) {
  statuses->Hunger.Value = statuses->Thirst.Value = 0;
  EXPECT_THAT(After(1), ElementsAre("Hunger0", "HungerLow", "ThirstLow"));
  After(5);
  statuses->Hunger.Value = 50;
  Take(50, 0);
  EXPECT_EQ(After(5).front(), "Thirst0");
}

TEST_F(LowStatus, ReachesEachStepOnce) {
  player::Status& hunger = statuses->Hunger;
  std::string reached;
  for (hunger.Value = 51; hunger.Value >= 0; --hunger.Value)
    if (player::LowStatusManager::CheckStatus(hunger)) reached += std::to_string(hunger.Value) + " ";
  EXPECT_EQ(reached, "50 20 0 ");
}

}  // namespace
