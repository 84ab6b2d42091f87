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

std::string DayName(int day, ui::LocalizationManager& localization) {
  return localization.Get("DayView.Text") + " " + std::to_string(day);
}

std::string NextPrizeText(const BaseRewardsManager& rewards, ui::LocalizationManager& localization) {
  if (rewards.IsServerSilent()) return localization.Get("Prizes.NoNetwork");
  const auto left = rewards.GetRemainingTime();
  if (!left) return localization.Get("Prizes.Asking");
  return localization.GetText("Prizes.Next", core::TimeUtil::GetHMS(*left));
}

/// After the seventh prize the whole week is shown as taken, until the next prize is taken.
void UltraModernDailyPrizesPanelManager::Refresh() {
  const int next = _rewardsManager.GetActualDay();
  const bool isWeekOver = next == 0 && _rewardsManager.GetRealDay() > 0;
  std::vector<std::string> days;
  for (int day = 1; day <= RewardsData::kWeek; ++day) days.push_back(DayName(day, _localization));
  _view->Cells().Show(_rewardsData.GetDailyRewards(), days, isWeekOver ? RewardsData::kWeek : next, Ready());
}

}  // namespace game::progression
