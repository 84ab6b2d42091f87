// Lets scripts turn the clock of the device, and tells how far the player is with daily prizes and gifts for
// time at sea.
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/progression/DailyRewards.hpp"
#include "game/progression/TimeReward.hpp"
#include "game/progression/WeeklyPrizes.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace rewards_scripts {

using namespace game::progression;

enum class Prizes { List, Newbie };
NAMES(Prizes, List, Newbie)

const engine::script::Command kClock("clock HOURS", [](double hours) {
  namespace clock = engine::clock;
  clock::Set(clock::Utc() + static_cast<clock::Ticks>(hours * 3600 * clock::kTicksPerSecond));
});

/// From now on gifts open by themselves, as they do after the lessons.
const engine::script::Command kGifts("gifts", [] {
  game::ui::PriorityWindow::Current = game::ui::PriorityWindow::WindowNames::NoShowNow;
});

/// Opens windows with prizes that nothing in the game leads to.
const engine::script::Command kPrizes("prizes List|Newbie", [](Prizes which) {
  auto& services = engine::Scenes::Services();
  auto& windows = services.Get<game::ui::WindowsController>();
  if (which == Prizes::Newbie) return windows.Window<NewbieRewardWindowManager>().Fire();
  windows.Window<game::story::UltraModernJournalManager, game::story::OpenJournalPanelValue>().Fire(
      {.Tab = game::story::TabNames::Rewards});
  services.Get<UltraModernDailyPrizesPanelManager>().Detach();
  services.Get<UltraModernWeeklyPrizePanelManager>().Detach();
  services.Get<game::story::UltraModernJournalView>().AttachPage(services.Get<DailyRewardsPanelManager>());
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
