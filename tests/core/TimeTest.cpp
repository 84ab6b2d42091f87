#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/RewardStopwatch.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/core/Timestamp.hpp"
#include "server/LocalServer.hpp"
#include "tests/save/SaveFixture.hpp"

namespace time_test {

using namespace game;
using namespace game::core;
using engine::clock::kTicksPerSecond;
using testing::ElementsAre;

TEST(TimeUtil, WritesClocksAndPrices) {
  const std::pair<int, const char*> clocks[] = {
      {59, "00:59"}, {3599, "59:59"}, {3600, "01:00:00"}, {90000, "25:00:00"}, {-65, "-01:-05"}};
  for (const auto& [seconds, text] : clocks) EXPECT_EQ(TimeUtil::GetHMS(seconds), text);
  EXPECT_EQ(TimeUtil::GetHMS(std::int64_t{15'000'000}), "00:01");
  const std::pair<float, int> prices[] = {{0, 0},        {15, 1},       {60, 1},    {61, 2},
                                          {120, 3},      {3600, 40},    {7200, 61}, {43200, 270},
                                          {172800, 767}, {345600, 1260}};
  for (const auto& [seconds, price] : prices) EXPECT_EQ(Cost::GetInt(seconds), price) << seconds;
}

struct Ended {
  void OnEnd(int id) { ids.push_back(id); }
  std::vector<int> ids;
};

struct Clocks : SaveFixture {
  Clocks() {
    engine::clock::Reset();
    engine::clock::Detach(engine::clock::kUnixEpoch + 1'000'000 * kTicksPerSecond);
    services->BindInstance<DateTimeProvider, BaseTimeProvider>(provider);
    end.Listen(&ended, &Ended::OnEnd);
    timer.Inject(*data, pause, end, stoodStill, provider);
    stoodStill.Listen(this, &Clocks::OnStoodStill);
  }
  ~Clocks() override {
    engine::World::Clear(true);
    engine::clock::Reset();
  }
  static void Frame(double seconds) {
    engine::clock::Advance(seconds);
    engine::World::FrameCallbacks();
  }
  static void Run(int seconds) {
    for (; seconds > 0; --seconds) Frame(1);
  }
  void OnStoodStill(double seconds) { missed += seconds; }

  core::Pause pause;
  EndGameTimer end;
  StoodStill stoodStill;
  double missed = 0;
  DateTimeProvider provider;
  Ended ended;
  GameTimer& timer = engine::Object::Make("GameTimer").Add<GameTimer>();
};

TEST_F(Clocks, SomeTimersHoldWhileThereAreNoFrames) {
  const int shark = timer.Start(10, true, true), furnace = timer.Start(10, false, true);
  Run(4);
  Frame(100);  // the game is behind another window
  EXPECT_THAT(ended.ids, ElementsAre(furnace));
  EXPECT_EQ(timer.GetRemainingTimeInInteger(shark), 6);
  EXPECT_EQ(missed, 100);
}

TEST_F(Clocks, TimersEndOnceHoldInAPauseAndReuseTheirIds) {
  const int first = timer.Start(10, true, true), second = timer.Start(10, false, true);
  const int soon = timer.Start(1, false, false);
  Run(4);
  pause.Fire(true);
  Run(100);
  EXPECT_THAT(ended.ids, ElementsAre(soon, second));
  EXPECT_LT(timer.GetRemainingTime(first), 0);
  pause.Fire(false);
  Run(5);
  EXPECT_EQ(timer.GetRemainingTimeInInteger(first), 1);
  timer.AddTicks(first, 10 * kTicksPerSecond);
  Run(2);
  EXPECT_EQ(ended.ids.size(), 2u);
  EXPECT_EQ(timer.GetRemainingTimeInInteger(first), 9);
  EXPECT_EQ(timer.Start(1, false, true), second);
  timer.StopTimer(first, false);
  EXPECT_FALSE(timer.GetTimer(first));
  timer.StopTimer(second, true);
  EXPECT_THAT(ended.ids, ElementsAre(soon, second, second));
}

struct Bell {
  void OnEnd(int id) {
    if (id == rung && ++times) rung = timer.Start(10, false, true);
  }
  GameTimer& timer;
  int rung = timer.Start(10, false, true), times = 0;
};

TEST_F(Clocks, ATimerCanBeStartedAgainWhenItEnds) {
  Bell bell{timer};
  end.Listen(&bell, &Bell::OnEnd);
  for (int time = 1; time <= 3; ++time) {
    Run(11);
    EXPECT_EQ(bell.times, time);
  }
}

TEST_F(Clocks, TimersAreThereAfterARestartButForThoseNotSaved) {
  const int kept = timer.Start(100, false, true);
  const int dropped = timer.StartWithoutSave(100, false, true);
  timer.Load();
  ASSERT_TRUE(timer.GetTimer(kept));
  EXPECT_FALSE(timer.GetTimer(dropped));
  Run(101);
  EXPECT_THAT(ended.ids, ElementsAre(kept));
}

TEST_F(Clocks, NobodyWaitsLongerForAClockThatWasSetBack) {
  timer.Start(100, false, true);
  Run(60);
  engine::clock::Set(engine::clock::Utc() - 1'000'000 * kTicksPerSecond);
  Run(45);
  EXPECT_EQ(ended.ids.size(), 1u);

  timer.Start(100, false, true);
  timer.Owner().DestroyNow();  // the game is closed meanwhile
  engine::clock::Set(engine::clock::Utc() - 1'000'000 * kTicksPerSecond);
  GameTimer& next = engine::Object::Make("GameTimer").Add<GameTimer>();
  next.Inject(*data, pause, end, stoodStill, provider);
  next.Load();
  Run(102);
  EXPECT_EQ(ended.ids.size(), 2u);
}

TEST_F(Clocks, TheTimeAwayIsCountedFromTheLastSave) {
  const auto exit = services->New<TimeExit>();
  exit->Load();
  EXPECT_EQ(exit->GetSecondAfterExit(), 0);
  exit->Save();
  Run(90);
  exit->Load();
  EXPECT_EQ(exit->GetSecondAfterExit(), 90);
  data->SetString("TimeExit.Data", "yesterday");
  exit->Load();
  EXPECT_EQ(exit->GetSecondAfterExit(), 0);
}

TEST_F(Clocks, AnotherTimeZoneMovesWhatRunsByTheLocalTime) {
  constexpr int kHour = 3600;
  const int id = timer.Start(kHour, false, true);
  const auto exit = services->New<TimeExit>();
  exit->Save();
  for (const int hours : {-3, 0, 2}) {
    engine::clock::SetZone(hours * 60);
    exit->Load();
    timer.Load();
    EXPECT_EQ(exit->GetSecondAfterExit(), hours * kHour);
    EXPECT_NEAR(timer.GetRemainingTime(id), (1 - hours) * kHour, 0.01);
    EXPECT_EQ(TimeUtil::GetUtcSeconds(), 1'000'000) << "the world's clock is the same everywhere";
  }
}

TEST_F(Clocks, ARewardFallsDueAfterItsDelay) {
  services->Bind<OnTimeFetched>();
  services->Bind<AsyncProcessor>();
  services->Bind<MockTimestamp, ITimestamp>();
  services->Bind<RewardStopwatch::Settings>();
  services->Bind<RewardStopwatch>();
  const auto& settings = services->Get<RewardStopwatch::Settings>();
  auto& stopwatch = services->Get<RewardStopwatch>();
  stopwatch.Initialize();
  EXPECT_EQ(stopwatch.Delay(), settings.FirstRewardDelay * kTicksPerSecond);
  Run(14'400);
  EXPECT_TRUE(stopwatch.IsDone());
  stopwatch.Reset(-1);
  EXPECT_EQ(stopwatch.Delay(), settings.RewardDelay * kTicksPerSecond);
}

TEST_F(Clocks, AServerIsAskedForTheTimeUntilItTells) {
  server::LocalServer server;
  std::string address = server.GetAddresses().TimeUrl;
  engine::Http http;
  services->BindInstance(http);
  services->BindInstance(address).Id("TimeApiUrl");
  services->Bind<OnTimeFetched>();
  services->Bind<AsyncProcessor>();
  services->Bind<EpochLinuxTimeParser, ITimestampParser>();
  services->Bind<RobustTimestamp, ITimestamp>();
  services->Bind<engine::AppPaused>();
  services->Bind<ServerTimeProvider>();
  const auto& timestamp = services->Get<ITimestamp>();
  const auto wait = [&] {
    for (int second = 0; second < 3; ++second) {
      Run(1);
      services->Get<AsyncProcessor>().Tick();
      while (http.IsBusy()) http.Poll(0.1);
    }
  };
  const auto ask = [&] {
    std::int64_t told = -2;
    TimeUtil::GetTimeByInternet(http, address, &timer, [&](std::int64_t time) { told = time; });
    while (http.IsBusy()) http.Poll(0.1);
    return told;
  };

  server.SetFault({.Status = 500});
  services->Get<AsyncProcessor>().Process(services->Get<ServerTimeProvider>().WaitInitialize());
  wait();
  EXPECT_FALSE(timestamp.IsValid());
  EXPECT_EQ(ask(), -1);
  server.SetFault({.BrokenAnswer = "soon"});
  EXPECT_EQ(ask(), 0);
  server.SetFault({.BrokenAnswer = "2000000"});
  wait();
  EXPECT_TRUE(timestamp.IsValid());
  EXPECT_NEAR(TimeUtil::GetEpochTimestampSeconds(timestamp.Timestamp()), 2'000'000, 3);
  EXPECT_EQ(ask(), 2'000'000);
}

Steps Count(int count) {
  for (int step = 0; step < count; ++step) co_yield step;
}
Steps Outer() {
  co_yield Count(3);
  co_yield std::string("end");
}
Steps Last() { co_yield Count(3); }
Steps Fail() {
  co_yield 1;
  throw std::runtime_error("torn net");
}
Steps Wait() { co_yield Fail().Of("Fisher"); }

TEST(CoRoutine, WaitsForInnerStepsAndTracesTheirErrors) {
  CoRoutine routine(Outer());
  EXPECT_THROW(routine.ReturnValue(), AssertException);
  int pumps = 1;
  while (routine.Pump()) ++pumps;
  EXPECT_EQ(pumps, 7);
  EXPECT_EQ(CoRoutineUtil::SyncWaitGet<std::string>(Outer()), "end");
  EXPECT_EQ(CoRoutineUtil::SyncWaitGet<int>(Last()), 2);
  EXPECT_EQ(CoRoutineUtil::SyncWaitGet<int>(CoRoutineUtil::Wrap<int>(Last())), 2);
  EXPECT_THROW(CoRoutineUtil::SyncWait(CoRoutineUtil::Wrap<int>(Outer())), AssertException);

  CoRoutine group(CoRoutineUtil::MakeParallelGroup({Count(1), Count(3)}));
  for (int pump = 0; pump < 4; ++pump) EXPECT_TRUE(group.Pump());
  EXPECT_FALSE(group.Pump());

  try {
    CoRoutineUtil::SyncWait(Wait().Of("Boat"));
    FAIL();
  } catch (const CoRoutineException& error) {
    EXPECT_THAT(error.ObjectTrace, ElementsAre("Boat", "Fisher"));
  }
}

}  // namespace time_test
