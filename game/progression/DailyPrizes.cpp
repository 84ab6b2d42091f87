#include "game/progression/DailyPrizes.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::progression {

COMPONENT(UltraModernDailyPrizePanel)

std::vector<items::ItemForAdd> UltraModernDailyPrizeManager::GetPrizes() const {
  std::vector<items::ItemForAdd> prizes = BaseRewardsManager::GetPrizes();
  if (const TimeItemForAdd* const larger = _data.GetWeekly(GetRealDay())) prizes.push_back(*larger);
  return prizes;
}

UltraModernDailyPrizesPanelManager::UltraModernDailyPrizesPanelManager() {
  _rewardsManager.Changed.Listen(this, &UltraModernDailyPrizesPanelManager::Refresh);
}

void UltraModernDailyPrizesPanelManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _view->Listen([this] { _rewardsManager.TakePrize(); });
  _rewardsManager.LoadTime();
}

void UltraModernDailyPrizesPanelManager::Detach() {
  Unlisten();
  AbstractPanelManager::Detach();
}

void UltraModernDailyPrizesPanelManager::Step() {
  _rewardsManager.Watch();
  _view->Cells().SetWait(WhatNext());
}

/// After the seventh prize all stay open until the next one is taken.
void UltraModernDailyPrizesPanelManager::Refresh() {
  if (IsPaused()) return;
  const int next = _rewardsManager.GetActualDay();
  const bool isWeekOver = next == 0 && _rewardsManager.GetRealDay() > 0;
  const bool canTake = _rewardsManager.IsActualDayReady() && !_rewardsManager.IsServerSilent();
  std::vector<std::string> days;
  for (int day = 1; day <= RewardsData::kWeek; ++day)
    days.push_back(_localization.Get("DayView.Text") + " " + std::to_string(day));
  _view->Cells().Show(_rewardsData.GetDailyRewards(), days, isWeekOver ? RewardsData::kWeek : next,
                      canTake ? next : -1);
  _view->Cells().SetWait(WhatNext());
}

std::string UltraModernDailyPrizesPanelManager::WhatNext() const {
  if (_rewardsManager.IsServerSilent()) return _localization.Get("Prizes.NoNetwork");
  const auto left = _rewardsManager.GetRemainingTime();
  if (!left) return _localization.Get("Prizes.Asking");
  return _localization.GetText("Prizes.Next",
                               core::TimeUtil::GetHMS(*left - 1));  // a whole day reads as none
}

}  // namespace game::progression
