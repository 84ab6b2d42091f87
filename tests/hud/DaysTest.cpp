#include <gmock/gmock.h>

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/DaysManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;

struct Days : GameFixture {
  static std::string Shown() {
    return Get<hud::DaysView>().Owner().Child("Number")->Find<engine::Label>()->GetText();
  }
  static void Sleep() {
    Get<world::WorldTimeManager>().AddNight();
    Play(12);
  }
};

TEST_F(Days, AreCountedAtSunriseAndKeptApartFromTheSandbox) {
  Enter("Game");
  Play(0.2);
  EXPECT_EQ(Shown(), "0");
  Sleep();
  EXPECT_EQ(Shown(), "1");
  auto& stored = Get<core::IDataService>();
  EXPECT_EQ(stored.GetInt("days.in.game"), 1);
  Get<world::WorldTimeManager>().AddDay(20 / 24.f);  // until three o'clock, shortly before the morning
  Play(12);
  Sleep();
  EXPECT_EQ(Shown(), "2");

  core::SaveSwitches::SandboxEnabled = true;
  Get<hud::DaysManager>().Attach(Get<hud::DaysView>().Owner().Parent());
  EXPECT_EQ(Shown(), "0");
  Sleep();
  EXPECT_EQ(stored.GetInt("World.Days"), 1);
  EXPECT_EQ(stored.GetInt("days.in.game"), 2);
}

TEST_F(Days, AreFeltFromTheFirstMomentOn) {
  Enter("Game");
  Play(0.1);
  auto* const felt = Get<player::ICharacteristicManager>().GetCharacteristic("Time");
  ASSERT_TRUE(felt);
  EXPECT_EQ(felt->Value(), core::kHour.Read(Get<core::ObserverManager>())->Value());
}

TEST_F(Days, CanPassFasterOrSlower) {
  Enter("Game");
  Play(0.2);
  auto& time = Get<world::WorldTime>();
  const float usual = time.TimeSpeed;
  time.SetNightSpeed(9);
  Play(0.1);
  EXPECT_EQ(time.TimeSpeed, usual);
  time.SetDaySpeed(5);
  Play(0.1);
  EXPECT_EQ(time.TimeSpeed, 5);
  time.SetNightSpeed(0);
  time.SetDaySpeed(0);
  Play(0.1);
  EXPECT_EQ(time.TimeSpeed, usual);
}

TEST_F(Days, PassAsFastAfterHundredsOfThem) {
  Enter("Game");
  Play(0.2);
  auto& time = Get<world::WorldTimeManager>();
  for (const double start : {262'224, 524'448}) {
    save::PlayerJson player;
    player.CurrentWorldTime = player.TotalPlayerTime = start;
    time.SetTime(player);
    for (int frame = 0; frame < 600; ++frame) {
      engine::clock::Advance(1 / 60.0);
      time.Step();
    }
    time.SaveTime(player);
    const float passed = 10 * Get<world::WorldTime>().TimeSpeed;
    EXPECT_NEAR(player.CurrentWorldTime - start, passed, 0.1);
    EXPECT_NEAR(player.TotalPlayerTime - start, passed, 0.1);
  }
}

TEST_F(Days, EndInNoEveningBeforeTheLessonsDo) {
  core::Lessons::TutorialDone = false;
  Enter("Game");
  Play(0.2);
  auto& time = Get<world::WorldTimeManager>();
  const auto hourIn = [&](int minutes) {
    for (int frame = 0; frame < 600 * minutes; ++frame) {
      engine::clock::Advance(0.1);
      time.Step();
    }
    return std::fmod(core::kWorldTime.Read(Get<core::ObserverManager>())->Value() /
                         Get<world::WorldTime>().SecondsInDay,
                     1.f) *
           24;
  };
  EXPECT_THAT(hourIn(5), testing::AllOf(testing::Gt(11), testing::Lt(14)));
  EXPECT_THAT(hourIn(60), testing::AllOf(testing::Gt(11), testing::Lt(15)));
  Sleep();
  EXPECT_LT(hourIn(0), 8);
  core::Lessons::TutorialDone = true;
  EXPECT_GT(hourIn(5), 17);
}

}  // namespace
