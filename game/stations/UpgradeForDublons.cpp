#include "game/stations/UpgradeForDublons.hpp"

#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::stations {

void UpgradeForDublonsManager::Open(int cost) {
  _cost = cost;
  _instance = _stationManager.Current;
  _view->Refresh(_localization.GetText("Popups.UpgradeForDublons.Description", cost),
                 _localization.Get("Popups.UpgradeForDublons.Header"));
}

void UpgradeForDublonsManager::Listen() {
  _view->Listen([this] { OnUpgrade(); }, OnBack());
}

void UpgradeForDublonsManager::OnUpgrade() {
  const bool canLearn = _instance && _instance->Find("Level") &&
                        _instance->GetLevel() < static_cast<int>(_instance->Type->Upgrades.size());
  if (!canLearn) return Close();
  _dublons.DublonSubtract.Fire({.Value = _cost,
                                .OnEnough = [this] { OnEnoughDublons(); },
                                .OnNotEnough = OnBack(),
                                .Placement = _instance->Name() + ".levelup"});
}

void UpgradeForDublonsManager::OnEnoughDublons() {
  ++_instance->Find("Level")->Value;
  if (const auto timer = _instance->Find("ProcessCount")) timer->Value = 0;
  _analytics.OnBuildingUpgrade(_instance->Name(), _instance->GetLevel() + 1);
  Close();
}

}  // namespace game::stations
