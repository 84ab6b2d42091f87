// Raises a station's level when its upgrade has taken its time.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/Statistics.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Localization.hpp"

namespace game::stations {

class RecipesUpgradableManager;

class StationUpgradeSuccessfully : public engine::IInitializable {
 public:
  StationUpgradeSuccessfully();

  /// After an update of the game, drops all upgrades that were under way, because their steps may have
  /// changed.
  void Initialize() override;

 private:
  void OnEndGameTimer(int timer);
  void LevelUp(StationInstance& station);

  StationManager& _stationManager = engine::Bound();
  RecipesUpgradableManager& _recipes = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::NoticeShow& _noticeShow = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::stations
