// The notifications that come while the game is in the background.
#include "engine/services/Notifications.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/startup/StationPushListener.hpp"
#include "tests/stations/Homestead.hpp"

namespace background_test {

using namespace game;
using engine::clock::Ticks;
using testing::Contains;

constexpr Ticks kMinute = 60 * engine::clock::kTicksPerSecond, kHour = 60 * kMinute;
constexpr Ticks kMidnight = engine::clock::kUnixEpoch + 20'000 * 24 * kHour;  // the 278th day of its year

struct Background : Homestead {
  Background() {
    engine::clock::Set(kMidnight + 17 * kHour);
    Begin();
  }

  /// Puts the game into the background and back. Returns each message with the minutes until it comes.
  static std::map<int, std::string> Leave() {
    auto& device = engine::Scenes::RunServices().Get<engine::Notifications>();
    auto& paused = engine::Scenes::RunServices().Get<engine::AppPaused>();
    paused.Fire(true);
    std::map<int, std::string> told;
    for (const engine::Notification& each : device.Expected())
      told[each.Id] = std::to_string((each.Delay + 30) / 60) + " " + each.Title;
    paused.Fire(false);
    EXPECT_TRUE(device.Expected().empty());
    return told;
  }
};

TEST_F(Background, TellsWhatIsReadyWhenAndThatThePlayerIsMissed) {
  Make(Build("Furnace"), "IronIngot1");
  for (auto& stove = Build("Stove", 3); const char* const bread : {"Bread1", "Bread1", "Bread1"})
    Make(stove, bread);
  Build("NetForCatching", 6);
  Build("Sawmill", 4.5f);  // makes nothing, but is being upgraded
  // The game's own radar takes no time, so the test gives it a search.
  const save::LongEntry search[] = {{"Timestamp", engine::clock::Local()}, {"Duration", 7 * kMinute}};
  auto& radar = Build("Radar", 7.5f);
  for (const save::LongEntry& each : search) radar.Data.push_back(std::make_shared<save::LongEntry>(each));
  Station("Sawmill").Find("ProcessCount")->Value = Get<core::GameTimer>().Start(600, false, false);
  save::PlayerJson& player = *Get<player::PlayerManager>().GetPlayerJson();
  player.RecipeUids = {"Rope"};
  player.RecipeTimers = {engine::clock::Local() + 20 * kMinute};
  Get<player::ICharacteristicManager>().Change("Energy", {.Value = -5});
  Get<core::IDataService>().SetLong("save.timer.superbox", engine::clock::Local() + 30 * kMinute);
  Get<map::CreatePath>().Fire(map::PathOwner::Player, {core::MapPointType::PlayerAnchor, 1},
                              {core::MapPointType::Island, 1}, false);
  const std::map<int, std::string> afternoon = Leave();
  const std::map<int, std::string> ready{{100, "2 Furnace"},
                                         {110, "20 Recipe learned"},
                                         {111, "7 Radar"},
                                         {113, "0 You have arrived"},
                                         {115, "10 Fair Wind"},
                                         {120, "10 Sawmill"},
                                         {125, "60 The drift net is full!"},
                                         {250, "30 Super Chest"},
                                         {300, "15 Stove"}};
  for (const auto& each : ready) EXPECT_THAT(afternoon, Contains(each));
  EXPECT_EQ(afternoon.size(),
            ready.size() + 4 + 10);  // four days with free doubloons, ten calls to come back
  EXPECT_EQ(afternoon.at(114), "1560 Poldra");
  EXPECT_EQ(afternoon.at(200), "60 The Shark");
  EXPECT_EQ(afternoon.at(209), "13020 Low Tide");

  engine::clock::Set(kMidnight + 19 * kHour);
  const std::map<int, std::string> evening = Leave();
  EXPECT_EQ(evening.size(), 5 + 10 + 1);  // free doubloons, calls to come back, and the energy
  EXPECT_EQ(evening.at(201), "1380 The Shark");
  EXPECT_EQ(evening.at(210), "14340 Low Tide");
}

TEST_F(Background, TellsOfNoNetThatNobodyCanEmpty) {
  for (const bool isSandbox : {false, true}) {
    core::SaveSwitches::SandboxEnabled = isSandbox;
    Begin();
    Build("NetForCatching");
    EXPECT_EQ(Leave().contains(125), !isSandbox);
  }
}

TEST_F(Background, TellsNothingTwiceThoughTheRestingWindowIsMinimised) {
  Get<player::ICharacteristicManager>().Change("Energy", {.Value = -1});
  engine::Container& run = engine::Scenes::RunServices();
  auto& focused = run.Get<engine::AppFocused>();
  auto& device = run.Get<engine::Notifications>();
  const auto expectsEnergy = [&] {
    return std::ranges::count(device.Expected(), "Fair Wind", &engine::Notification::Title) == 1;
  };
  focused.Fire(false);
  ASSERT_TRUE(expectsEnergy());
  Later(3 * 60);
  device.Tick();
  for (const bool isPaused : {true, false}) {
    focused.Fire(false);
    run.Get<engine::AppPaused>().Fire(isPaused);
    EXPECT_FALSE(expectsEnergy());
  }
  focused.Fire(true);
  EXPECT_TRUE(device.Expected().empty());
  focused.Fire(false);
  EXPECT_TRUE(expectsEnergy());
}

TEST_F(Background, HearsWhichMessageBroughtThePlayerBack) {
  std::vector<std::string> opened;
  auto& pushes = Get<analytics::PushManager>();
  pushes.OnLocalOpened = [&](int id) { opened.push_back(std::to_string(id)); };
  pushes.OnRemoteOpened = [&](const std::string& extra) { opened.push_back(extra); };
  auto& device = engine::Scenes::RunServices().Get<engine::Native>();
  for (const char* const id : {"113", "a lot"}) device.Call("PushListener", "PUSHED_LOCAL", {id});
  device.Call("PushListener", "PUSHED_REMOTE", {"feast"});
  EXPECT_THAT(opened, testing::ElementsAre("113", "feast"));
}

}  // namespace background_test
