#include "game/stations/StationUpgradeSuccessfully.hpp"

#include "game/save/UpdateManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"

namespace game::stations {

StationUpgradeSuccessfully::StationUpgradeSuccessfully() {
  engine::Bound<core::EndGameTimer>().Listen(this, &StationUpgradeSuccessfully::OnEndGameTimer);
}

void StationUpgradeSuccessfully::Initialize() {
  if (!save::UpdateManager::IsUpdateGame) return;
  for (const auto& station : _stationManager.GetAllStations())
    if (const auto timer = station->Find("ProcessCount")) timer->Value = 0;
}

void StationUpgradeSuccessfully::OnEndGameTimer(int timer) {
  for (const auto& station : _stationManager.GetAllStations()) {
    const auto upgrade = station->Find("ProcessCount");
    if (upgrade && upgrade->Value != 0 && upgrade->Value == timer) LevelUp(*station);
  }
}

void StationUpgradeSuccessfully::LevelUp(StationInstance& station) {
  const auto level = station.Find("Level");
  ++level->Value;
  station.Find("ProcessCount")->Value = 0;
  _analytics.OnBuildingUpgrade(station.Name(), static_cast<int>(level->Value) + 1);
  _statisticsAdd.Fire("Upgrade." + station.Name(), 1);
  _statisticsAdd.Fire("Upgrade.Station", 1);
  _recipes.SetRecipes();
  _noticeShow.Fire(_localization.GetText("Crafting.Improved", _localization.Get(station.Name(), "Name"),
                                         static_cast<int>(level->Value) + 1));
}

}  // namespace game::stations
