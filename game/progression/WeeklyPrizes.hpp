// The larger prizes for coming back on many days, in a row above those of the week.
#pragma once

#include "game/progression/DailyPrizes.hpp"

namespace game::progression {

class UltraModernWeeklyPrizePanel : public ui::AbstractPanel {
 public:
  DailyRewardCells& Cells() const { return *_cells; }
  /// 0 at the first prize, 1 at the last.
  void SetProgress(float way) { _progressLine->SetValue(way); }
  void Listen() { ListenTo(_cells, ui::Action()); }

 private:
  engine::Ref<DailyRewardCells> _cells;
  engine::Ref<engine::Slider> _progressLine;
  FIELDS(UltraModernWeeklyPrizePanel, _cells, _progressLine)
};

class UltraModernWeeklyPrizePanelManager
    : public ui::AbstractPanelManager<UltraModernWeeklyPrizePanel, story::IQuest> {
 public:
  UltraModernWeeklyPrizePanelManager();

  std::string Uid() const override { return "WeeklyPrizes"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;

 private:
  void Fill();
  float Progress(int days) const;

  const RewardsData& _rewardsData = engine::Bound();
  UltraModernDailyPrizeManager& _rewardsManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::progression
