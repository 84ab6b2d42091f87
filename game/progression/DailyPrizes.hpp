// The journal's gifts: seven prizes of a week, one for each day.
#pragma once

#include "game/core/Steps.hpp"
#include "game/progression/BaseRewardsManager.hpp"
#include "game/progression/DailyRewardCell.hpp"
#include "game/story/Journal.hpp"

namespace game::progression {

/// Gives the larger prize of that day, too.
class UltraModernDailyPrizeManager : public BaseRewardsManager {
 public:
  UltraModernDailyPrizeManager() : BaseRewardsManager("daily.new.rewards.save", RewardsData::kWeek) {}

 private:
  std::vector<items::ItemForAdd> GetPrizes() const override;
};

class UltraModernDailyPrizePanel : public ui::AbstractPanel {
 public:
  DailyRewardCells& Cells() const { return *_cells; }
  void Listen(const ui::Action& onTake) { Hear(_cells, onTake); }

 private:
  engine::Ref<DailyRewardCells> _cells;
  FIELDS(UltraModernDailyPrizePanel, _cells)
};

class UltraModernDailyPrizesPanelManager
    : public ui::AbstractPanelManager<UltraModernDailyPrizePanel, story::IQuest>,
      public core::IStepable {
 public:
  UltraModernDailyPrizesPanelManager();

  std::string Uid() const override { return "DailyPrizes"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  void Refresh();
  std::string WhatNext() const;

  const RewardsData& _rewardsData = engine::Bound();
  UltraModernDailyPrizeManager& _rewardsManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::progression
