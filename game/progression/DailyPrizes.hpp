// The journal's gifts: seven prizes of a week, one for each day.
#pragma once

#include "game/core/Lessons.hpp"
#include "game/progression/BaseRewardsManager.hpp"
#include "game/progression/DailyRewardCell.hpp"
#include "game/story/Journal.hpp"

namespace game::progression {

/// Also gives the larger prizes that come on some of the days.
class UltraModernDailyPrizeManager : public BaseRewardsManager {
 public:
  UltraModernDailyPrizeManager() : BaseRewardsManager("daily.new.rewards.save", RewardsData::kWeek) {}

 private:
  std::vector<items::ItemForAdd> GetPrizes() const override;
};

class UltraModernDailyPrizePanel : public ui::AbstractPanel {
 public:
  DailyRewardCells& Cells() const { return *_cells; }
  void Listen(const ui::Action& onTake, const ui::Action& onFrame) { ListenTo(_cells, onTake, onFrame); }

 private:
  engine::Ref<DailyRewardCells> _cells;
  FIELDS(UltraModernDailyPrizePanel, _cells)
};

/// The name of a day, such as "Day 1". Days are counted from 1.
std::string DayName(int day, ui::LocalizationManager& localization);
/// Tells when the next prize comes, or why that isn't known.
std::string NextPrizeText(const BaseRewardsManager& rewards, ui::LocalizationManager& localization);

/// A page of daily prizes. Shows when the next prize comes, and lets the player take a ready prize.
template <class View, class Rewards>
class DailyPrizesPage : public ui::AbstractPanelManager<View, story::IQuest> {
 public:
  DailyPrizesPage() { _rewardsManager.Changed.Listen(this, &DailyPrizesPage::OnChanged); }

  void Attach(engine::Object* parent) override {
    ui::AbstractPanelManager<View, story::IQuest>::Attach(parent);
    this->_view->Listen([this] { _rewardsManager.TakePrize(); }, [this] { Watch(); });
    _rewardsManager.LoadTime();
  }
  void Detach() override {
    this->Unlisten();
    ui::AbstractPanelManager<View, story::IQuest>::Detach();
  }
  bool IsShowTabInJournal() const { return core::Lessons::TutorialDone; }

 protected:
  virtual void Refresh() = 0;
  /// The index of the prize that can be taken, -1: none.
  int Ready() const {
    const bool can = _rewardsManager.IsActualDayReady() && !_rewardsManager.IsServerSilent();
    return can ? _rewardsManager.GetActualDay() : -1;
  }

  const RewardsData& _rewardsData = engine::Bound();
  Rewards& _rewardsManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();

 private:
  void OnChanged() {
    if (this->_view && this->_view->Owner().IsActive()) Refresh();
  }
  void Watch() {
    _rewardsManager.Watch();
    this->_view->Cells().SetWait(NextPrizeText(_rewardsManager, _localization));
  }
};

class UltraModernDailyPrizesPanelManager
    : public DailyPrizesPage<UltraModernDailyPrizePanel, UltraModernDailyPrizeManager> {
 public:
  std::string Uid() const override { return "DailyPrizes"; }

 private:
  void Refresh() override;
};

}  // namespace game::progression
