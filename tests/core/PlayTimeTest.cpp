#include "engine/container/Container.hpp"
#include "game/core/PlayTime.hpp"
#include "tests/save/SaveFixture.hpp"

namespace play_time_test {

using namespace game::core;
namespace clock = engine::clock;

constexpr clock::Ticks kHour = 3600 * clock::kTicksPerSecond, kStart = 100'000 * kHour;

struct PlayTime : SaveFixture {
  PlayTime() { clock::Detach(kStart); }
};

TEST_F(PlayTime, CountsWholeDaysSinceTheFirstStart) {
  const auto time = services->New<GameTimeManager>();
  time->Initialize();
  clock::Set(kStart + 47 * kHour);
  time->Initialize();
  EXPECT_EQ(time->GetDays(), 1);
  clock::Set(kStart + 48 * kHour);
  EXPECT_EQ(time->GetDays(), 2);
}

TEST_F(PlayTime, SortsDurations) {
  const std::pair<double, const char*> cases[]{{0, "5"},    {4.99, "5"},      {5, "10"},
                                               {60, "120"}, {1199.9, "1200"}, {1200, "NaN"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeManager::RoundTime(seconds), text);
  TimeManager::OpenWindow();
  clock::Set(kStart + 12 * clock::kTicksPerSecond);
  EXPECT_EQ(TimeManager::CloseWindow(), "15");
}

}  // namespace play_time_test
