// Lets scripts turn the clock of the device, and read how far the player is with the prizes for coming back.
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/progression/DailyPrizes.hpp"
#include "game/progression/TimeReward.hpp"

namespace rewards_scripts {

using namespace game::progression;

const engine::script::Command kClock("clock HOURS", [](double hours) {
  namespace clock = engine::clock;
  clock::Set(clock::Utc() + static_cast<clock::Ticks>(hours * 3600 * clock::kTicksPerSecond));
});

const engine::script::Report kRewards("rewards", [] {
  auto& services = engine::Scenes::Services();
  const auto& days = services.Get<UltraModernDailyPrizeManager>();
  const auto& time = services.Get<TimeRewardManager>();
  return engine::Format("{0} days taken, the next {1}; {2} gifts at sea, the next in {3} s",
                        days.GetRealDay(), days.IsActualDayReady() ? "is ready" : "has to wait",
                        time.GetTimePlace(), time.GetRemainingTime());
});

}  // namespace rewards_scripts
