#include "game/progression/WeeklyPrizes.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"

namespace game::progression {

COMPONENT(UltraModernWeeklyPrizePanel)

UltraModernWeeklyPrizePanelManager::UltraModernWeeklyPrizePanelManager() {
  _rewardsManager.Changed.Listen(this, &UltraModernWeeklyPrizePanelManager::Fill);
}

void UltraModernWeeklyPrizePanelManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _view->Listen();
  Fill();
}

void UltraModernWeeklyPrizePanelManager::Detach() {
  Unlisten();
  AbstractPanelManager::Detach();
}

void UltraModernWeeklyPrizePanelManager::Fill() {
  if (!_view || !_view->Owner().IsActive()) return;
  const int taken = _rewardsManager.GetRealDay(), day = _rewardsData.GetWeeklyDay(taken);
  const bool isReady = _rewardsManager.IsActualDayReady();
  std::vector<std::string> days;
  int reached = 0;
  for (const TimeItemForAdd& prize : _rewardsData.GetWeekly()) {
    const int comes = std::max(prize.Time, 1);
    days.push_back(DayName(comes, _localization));
    reached += comes <= day;
  }
  _view->Cells().Show(_rewardsData.GetWeekly(), days, reached,
                      isReady && _rewardsData.GetWeekly(taken) ? reached : -1);
  _view->SetProgress(day > 0 ? Progress(day + isReady) : 0);
}

/// How far `days` reaches along the row of prizes, from 0 to 1. The prizes stand at equal distances, however
/// many days lie between them.
float UltraModernWeeklyPrizePanelManager::Progress(int days) const {
  const auto& prizes = _rewardsData.GetWeekly();
  const auto next = std::ranges::upper_bound(prizes, days, {}, &TimeItemForAdd::Time);
  if (next == prizes.begin()) return 0;
  if (next == prizes.end()) return 1;
  const float part =
      static_cast<float>(days - next[-1].Time) / static_cast<float>(next->Time - next[-1].Time);
  return (static_cast<float>(next - prizes.begin() - 1) + part) / static_cast<float>(prizes.size() - 1);
}

}  // namespace game::progression
