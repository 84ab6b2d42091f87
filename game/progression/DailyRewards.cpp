#include "game/progression/DailyRewards.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"

namespace game::progression {

COMPONENT(DailyRewardPanelView)
COMPONENT(NewbieRewardWindowView)

void DailyRewardsPanelManager::Attach(engine::Object* parent) {
  _shownDay = -1;
  DailyPrizesPage::Attach(parent);
  _view->ListenTabs([this](int tab) {
    _currentTab = tab;
    Refresh();
  });
}

void DailyRewardsPanelManager::Refresh() {
  const int next = _rewardsManager.GetActualDay();
  if (std::exchange(_shownDay, next) != next) _currentTab = next / RewardsData::kWeek;
  const auto& prizes = _rewardsData.GetDailyRewards();
  const int all = static_cast<int>(prizes.size());
  std::vector<DailyRewardPanelView::Tab> tabs;
  for (int from = 0; from < all; from += RewardsData::kWeek)
    tabs.push_back(
        {std::to_string(from + 1) + " - " + std::to_string(std::min(from + RewardsData::kWeek, all)),
         from / RewardsData::kWeek == _currentTab});
  _view->SetTabs(tabs);

  const int from = _currentTab * RewardsData::kWeek, to = std::min(from + RewardsData::kWeek, all);
  std::vector<std::string> days;
  for (int day = from; day < to; ++day) days.push_back(DayName(day + 1, _localization));
  const std::vector<items::ItemForAdd> page(prizes.begin() + from, prizes.begin() + to);
  const bool isHere = Ready() >= from && Ready() < to;
  const int ready = isHere ? Ready() - from : Ready() < 0 ? -1 : to - from;  // ready, but on another page
  const int last = to - from < RewardsData::kWeek ? to - from - 1 : -1;      // last of a short page is large
  _view->Cells().Show(page, days, _rewardsManager.GetActualDay() - from, ready, last);
}

void NewbieRewardWindowView::Listen(const ui::Action& onTake, const ui::Action& onFrame,
                                    const ui::Action& onRetry, const ui::Action& onClose) {
  ListenTo(_cells, onTake, onFrame);
  ListenTo(_retryButton, onRetry);
  ListenToClose(onClose);
}

void NewbieRewardWindowManager::Listen() {
  _view->Listen([this] { _rewardsManager.TakePrize(); }, [this] { Refresh(); },
                [this] { _rewardsManager.LoadTime(); }, OnBack());
  _rewardsManager.LoadTime();
}

void NewbieRewardWindowManager::Refresh() {
  _rewardsManager.Watch();
  std::vector<std::string> days;
  for (int day = 1; day <= RewardsData::kWeek; ++day) days.push_back(DayName(day, _localization));
  const int next = _rewardsManager.GetActualDay();
  const bool isSilent = _rewardsManager.IsServerSilent();
  _view->Cells().Show(_rewardsData.GetDailyRewards(), days, next,
                      _rewardsManager.IsActualDayReady() && !isSilent ? next : -1);
  _view->Cells().SetWait(NextPrizeText(_rewardsManager, _localization));
  _view->ShowNoInet(isSilent);
}

}  // namespace game::progression
