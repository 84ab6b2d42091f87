#include "game/stations/GrowerDropManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/stations/Production.hpp"

namespace game::stations {
namespace {

constexpr const char* kSaveKey = "grower.drop.data";

}  // namespace

GrowerDropManager::GrowerDropManager() : _data(_dataService.GetObject(kSaveKey, DropGrowList())) {
  engine::Bound<core::GrowerDropTake>().Listen(this, &GrowerDropManager::OnClick);
}

const world::Res& GrowerDropManager::GetInfo(const std::string& recipe) const {
  if (const world::Res* const found = _resources.Get(recipe)) return *found;
  engine::LogError("Очень плохо! Добавьте в ResOnIsland в Environment ресурс " + recipe);
  return _resources.All().front();
}

auto GrowerDropManager::Find(const StationInstance& station) -> DropGrowValue& {
  const auto known = std::ranges::find(_data.Data, station.Uid, &DropGrowValue::Uid);
  if (known != _data.Data.end()) return *known;
  const std::string& recipe = station.Type->Recipes.front().Uid;
  const world::Res& info = GetInfo(recipe);
  return _data.Data.emplace_back(station.Uid, recipe, info.HitsForTake, 0, info.SummaryResForTake);
}

void GrowerDropManager::OnClick(StationInstance& station) {
  if (!StationManager::IsStationGrowerFull(station)) return;
  DropGrowValue& plant = Find(station);
  if (++plant.CurrentHits >= plant.MaxHits) {
    const auto drop = GetInfo(plant.Recipe).GetRandomRes();
    _addItem.Fire({.Items = {{drop.Item, drop.Quantity}},
                   .OnSpaceEnough =
                       [&](bool) {
                         _statisticsInc.Fire(station.Name() + ".Take." + drop.Item);
                         OnDropped(station);
                       },
                   .Placement = "Station.GrowerStation"});
  }
  _dataService.SetObject(kSaveKey, _data);
  _dataService.Save(false);
}

/// Takes one harvest off the plant, and removes the plant after the last one.
void GrowerDropManager::OnDropped(StationInstance& station) {
  DropGrowValue& plant = Find(station);
  plant.CurrentHits = 0;
  if (--plant.RemainingRes > 0) return;
  std::erase_if(_data.Data, [&](const DropGrowValue& each) { return each.Uid == station.Uid; });
  ProductionOf(station)->Clear(0);
  _playerManager.Save();
  _stationClose.Fire();
}

}  // namespace game::stations
