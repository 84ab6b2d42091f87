// The common logic of the panels of workshops and drift nets: the station's level, its upgrade under way, and
// the ways to speed that up.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/stations/FreeUpgrade.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/StationPanel.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::stations {

class BaseStationUpgradableManager : public core::IStepable {
 public:
  static constexpr int MinSecondForUpgrade = 45;  // a speed-up is offered only with more seconds left
  static constexpr int StationUpgradeSpeedUpSecondForVideo = 1800;

  bool IsPaused() const override { return !_instance || !View().Owner().IsActive(); }
  void Step() override { RefreshUpgradePanel(); }

 protected:
  virtual UIStationAbstractPanel& View() const = 0;
  /// The recipe whose bonus the panel shows, or null.
  virtual const StationRecipe* ShownRecipe() const = 0;

  /// Shows the level and the upgrade of `station` from now on.
  void ListenUpgrade(StationInstance& station);
  void RefreshUpgradePanel();
  void ShowPopup(const std::string& key) const;
  /// Offers to open one more place for dublons or films. Films that were watched for this place stay counted.
  void OfferCell(int cell, int cost, ui::Action onBuy) const;

  ui::LocalizationManager& _localization = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  FreeUpgrade& _freeUpgrade = engine::Bound();
  StationManager& _stationManager = engine::Bound();
  engine::Ref<StationInstance> _instance;  // the station that the panel shows, or showed last

 private:
  void OnUpgrade();
  void OnSpeedUpUpgrade();
  void FinishUpgrade(int timer);
  void ShortenUpgrade(int timer);

  core::GameTimer& _gameTimer = engine::Bound();
  StationInstance::Entry _timeToUpgrade;
  bool _isStatisticSend = false;
};

}  // namespace game::stations
