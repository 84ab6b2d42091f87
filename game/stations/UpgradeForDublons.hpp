// Raises the level of the open station at once, for dublons. Nothing in the game opens this window yet.
#pragma once

#include "game/analytics/Analytics.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/Localization.hpp"

namespace game::stations {

/// Opened with the price.
class UpgradeForDublonsManager : public ui::AbstractWindowManager<ui::YesNoPopup>,
                                 public ui::IPopUp,
                                 public ui::IOpen<int> {
 public:
  void Open(int cost) override;
  void Listen() override;

 private:
  void OnUpgrade();
  void OnEnoughDublons();

  ui::LocalizationManager& _localization = engine::Bound();
  StationManager& _stationManager = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  int _cost = 0;
  engine::Ref<StationInstance> _instance;
};

}  // namespace game::stations
