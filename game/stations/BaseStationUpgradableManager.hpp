// The logic of a station's panel as far as every station has it that learns: its level, the upgrade that is
// under way, and the ways to be done with it sooner.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Steps.hpp"
#include "game/stations/FreeUpgrade.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/StationPanel.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::stations {

class BaseStationUpgradableManager : public core::IStepable {
 public:
  static constexpr int MinSecondForUpgrade = 45;  // below, nobody offers to hurry it up
  static constexpr int StationUpgradeSpeedUpSecondForVideo = 1800;

  bool IsPaused() const override { return !_instance || !View().Owner().IsActive(); }
  void Step() override { RefreshUpgradePanel(); }

 protected:
  virtual UIStationAbstractPanel& View() const = 0;
  /// Whose bonus the panel tells.
  virtual const StationRecipe* ShownRecipe() const = 0;

  /// Takes over the station whose window is opening.
  void ListenUpgrade(StationInstance& station);
  void RefreshUpgradePanel();
  void ShowPopup(const std::string& key) const;
  /// Offers one more place for dublons or films. Films count for this very place, for good.
  void OfferCell(int cell, int cost, ui::Action onBuy) const;

  ui::LocalizationManager& _localization = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  FreeUpgrade& _freeUpgrade = engine::Bound();
  StationManager& _stationManager = engine::Bound();
  engine::Ref<StationInstance> _instance;  // whose panel is open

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
