#include "game/stations/BaseStationUpgradableManager.hpp"

#include <algorithm>
#include <cmath>

#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/SpeedUpPopup.hpp"

namespace game::stations {

void BaseStationUpgradableManager::ListenUpgrade(StationInstance& station) {
  _instance = &station;
  _timeToUpgrade = station.Find("ProcessCount");
  _isStatisticSend = false;
  View().ListenUpgradePanel([this] { OnUpgrade(); }, [this] { OnSpeedUpUpgrade(); });
  RefreshUpgradePanel();
}

void BaseStationUpgradableManager::OnUpgrade() {
  _stationManager.Current = &*_instance;  // `Current` may still be a station opened above this window
  _windows.Window<UpgradeStationManager>().Fire();
}

void BaseStationUpgradableManager::RefreshUpgradePanel() {
  if (!_instance) return;
  UIUpgradableDisplay& display = View().UpgradeDisplay();
  const auto& steps = _instance->Type->Upgrades;  // a row for level 1 is no upgrade
  const auto last = std::ranges::count_if(steps, [](const StationUpgrade& step) { return step.Level != 1; });
  const int level = _instance->GetLevel();
  const StationRecipe* const shown = ShownRecipe();
  View().SetBonus(_localization.Get("Stations.Bonus"), shown ? _instance->GetBonus(*shown) : 0);
  display.EnableUpgradeButton(core::Lessons::TutorialDone);
  display.SetLevel(_localization.GetText("Crafting.Level", level + 1),
                   _localization.GetText("Crafting.Level", level + 2));
  if (level >= last) return display.SetMaxLevel();

  const int timer = static_cast<int>(_timeToUpgrade->Value);
  const float remaining = _gameTimer.GetRemainingTime(timer), elapsed = _gameTimer.GetTime(timer);
  const float total = remaining + elapsed;
  const float progress = timer != 0 && total > 0 ? std::min(elapsed / total, 1.0f) : 0;
  const bool isUpgrading = progress > 0 && progress < 1;
  if (isUpgrading) {
    const std::string left = core::TimeUtil::GetHMS(static_cast<int>(remaining));
    const StationKind kind = _instance->Kind();
    const bool isBare = kind == StationKind::Collector || kind == StationKind::Sequence;
    display.SetRemainingTime(isBare ? left : _localization.Get("StationUpgrade.Time") + " " + left);
    if (!std::exchange(_isStatisticSend, true))
      _statisticsInc.Fire("station." + _instance->Name() + ".maySpeedUpUpgrade");
  }
  display.SetProgress(progress, isUpgrading && remaining > MinSecondForUpgrade);
}

void BaseStationUpgradableManager::ShowPopup(const std::string& key) const {
  _windows.Window<ui::AlertPopupManager, std::string>().Fire(key);
}

void BaseStationUpgradableManager::OfferCell(int cell, int cost, ui::Action onBuy) const {
  _windows.Window<items::VideoOrDublonsExtendedManager, items::VideoOrDublonsExtendedValue>().Fire(
      {.WindowType = items::VideoOrDublonsTypeWindow::OpenStationCell,
       .WatchKey = engine::Format("{0}.OpenCell.{1}", _instance->Uid, cell),
       .MaxWatchVideo = _extraSettings.OpenStationCellVideoCount,
       .Cost = cost,
       .OnBuy = std::move(onBuy),
       .Analytics = _instance->Name() + "-buy_craft_cell"});
}

void BaseStationUpgradableManager::OnSpeedUpUpgrade() {
  const int timer = static_cast<int>(_timeToUpgrade->Value);
  const int seconds = _gameTimer.GetRemainingTimeInInteger(timer);
  const int cost = static_cast<int>(std::nearbyint(static_cast<float>(seconds) / 100));
  const auto pay = [=, this] {
    _dublonSignals.DublonSubtract.Fire({.Value = cost,
                                        .OnEnough = [=, this] { FinishUpgrade(timer); },
                                        .Placement = _instance->Name() + "-speedup_station_upgrade"});
  };
  const auto watch = [=, this] {
    if (_freeUpgrade.IsFree(*_instance)) {
      _freeUpgrade.DisableFreeForCampfire();
      return ShortenUpgrade(timer);
    }
    _advertise.ShowVideo("speedup.station.upgrade", [=, this](store::AdvertiseShow::Result result) {
      if (result == store::AdvertiseShow::Result::Success) ShortenUpgrade(timer);
    });
  };
  const int saved = std::min(seconds, StationUpgradeSpeedUpSecondForVideo);
  _windows.Window<windows::SpeedUpPopupManager, windows::SpeedUpData>().Fire(
      {.OnVideo = watch,
       .OnDublons = pay,
       .DublonsCost = cost,
       .VideoSpeedUp = "- " + core::TimeUtil::GetHMS(saved),
       .RemainingTime = seconds,
       .Description = "Popups.SpeedUp.Upgrade",
       .WindowType = windows::SpeedUpData::Type::UpgradeSpeedUp,
       .StationName = _instance->Name(),
       .Recipe = "",
       .IsOver = [=, this] { return _timeToUpgrade->Value != timer; }});
}

void BaseStationUpgradableManager::FinishUpgrade(int timer) {
  if (_timeToUpgrade->Value != timer) return;
  _gameTimer.StopTimer(timer, true);
  _windows.Close<windows::SpeedUpPopupManager>();
}

void BaseStationUpgradableManager::ShortenUpgrade(int timer) {
  if (_timeToUpgrade->Value != timer) return;
  _gameTimer.AddTicks(timer,
                      -core::BaseTimeProvider::GetTicks(std::int64_t{StationUpgradeSpeedUpSecondForVideo}));
  _windows.Close<windows::SpeedUpPopupManager>();
}

}  // namespace game::stations
