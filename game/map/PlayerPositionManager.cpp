#include "game/map/PlayerPositionManager.hpp"

#include "game/save/SaveSwitches.hpp"
#include "game/save/SettingsPrefs.hpp"

namespace game::map {

PlayerPositionManager::PlayerPositionManager(core::ObserverManager& observerManager,
                                             save::IDataService& dataService)
    : _dataService(dataService),
      _saveKey(save::SettingsPrefs::GetKey("PlayerPositionManager")),
      _state(std::make_shared<core::Observable<PositionType>>("PlayerPosition", true)) {
  observerManager.RegisterObservable(_state);
}

const map::PlayerPosition& PlayerPositionManager::PlayerPosition() {
  if (!_position) Load();
  return *_position;
}

void PlayerPositionManager::Load() {
  _position = PlayerPosition::First();
  if (save::SaveSwitches::SandboxEnabled) return;
  const auto stored = _dataService.GetObject<map::PlayerPosition>(_saveKey);
  if (stored && stored->Kelvar.Point != MapPoint()) _position = stored;
  InBunker = _dataService.GetBool(_saveKey + ".bunker");
  Save();
  InitMap();
}

void PlayerPositionManager::Save() {
  if (!_position) return Load();
  if (save::SaveSwitches::SandboxEnabled) return;
  _state->SetValue(_position->State());
  _dataService.SetObject(_saveKey, *_position);
  _dataService.SetBool(_saveKey + ".bunker", InBunker);
  _dataService.Save(false);
}

void PlayerPositionManager::Clear() {
  _position = PlayerPosition::First();
  Save();
}

void PlayerPositionManager::InitMap() { engine::NotBuilt("the player on the map"); }

}  // namespace game::map
