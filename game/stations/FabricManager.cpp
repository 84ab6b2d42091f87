#include "game/stations/FabricManager.hpp"

#include "engine/scene/Describe.hpp"

namespace game::stations {

COMPONENT(UIFabricPanel)

void FabricManager::Listen() {
  OpenStationManager::Listen();
  const std::string& name = _instance->Name();
  _view->Listen(
      _localization.Get("Station.Fabric", name), [this] { TakeProducts(); },
      [=, this] { WatchFilm(name == "LobsterTrap" ? "doublenet" : "craft", [this] { Double(); }); });
  Step();
}

void FabricManager::Refresh() {
  OpenStationManager::Refresh();
  _view->ShowButtonSpeedUp(_instance->StorageOutput->Cells().front()->Thing() && _advertise.IsVideoReady());
}

void FabricManager::Double() {
  if (!_instance) return;
  for (const items::CellRef& cell : _instance->StorageOutput->Cells())
    if (const items::Item* const item = cell->Thing())
      cell->Add(std::clamp(item->StackSize - cell->Quantity(), 0, cell->Quantity()));
  _analytics.Event("station.boost", {{"name", _instance->Name()}});
  Refresh();
}

}  // namespace game::stations
