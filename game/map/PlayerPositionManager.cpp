#include "game/map/PlayerPositionManager.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::map {

PlayerPositionManager::PlayerPositionManager()
    : _saveKey(core::SettingsPrefs::GetKey("PlayerPositionManager")), _state(core::kPlayerPosition.Own()) {}

const core::PlayerPosition& PlayerPositionManager::PlayerPosition() {
  if (!_position) Load();
  return *_position;
}

void PlayerPositionManager::Load() {
  _position = core::PlayerPosition::First();
  if (core::SaveSwitches::SandboxEnabled) return;
  const auto stored = _dataService.GetObject<core::PlayerPosition>(_saveKey);
  if (stored && stored->Kelvar.Point != core::MapPoint()) _position = stored;
  InBunker = _dataService.GetBool(_saveKey + ".bunker");
  Save();
  InitMap();
}

void PlayerPositionManager::Save() {
  if (!_position) return Load();
  if (core::SaveSwitches::SandboxEnabled) return;
  _state->SetValue(_position->State());
  _dataService.SetObject(_saveKey, *_position);
  _dataService.SetBool(_saveKey + ".bunker", InBunker);
  _dataService.Save(false);
}

void PlayerPositionManager::Clear() {
  _position = core::PlayerPosition::First();
  Save();
}

void PlayerPositionManager::InitMap() { engine::NotBuilt("the player on the map"); }

}  // namespace game::map
