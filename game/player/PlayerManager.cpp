#include "game/player/PlayerManager.hpp"

#include <algorithm>

#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::player {

std::string NameOf(const save::PlayerJson& player, ui::LocalizationManager& texts) {
  return player.Name == save::PlayerJson::kNameless ? texts.Get("Player.Name") : player.Name;
}

PlayerManager::PlayerManager() : _saveKey(core::SettingsPrefs::GetKey("Player")) { Read(); }

bool PlayerManager::IsNewPlayer() const {
  return !_player || (_player->IsDie && _player->RespawnType == save::RespawnType::NewGame);
}

void PlayerManager::Read() {
  _player = _dataService.GetObject<save::PlayerJson>(_saveKey);
  _copy.reset();
  if (!_player) return;
  _player->Level = std::max(_player->Level, 0);
  _player->CurrentExpirience = std::clamp(_player->CurrentExpirience, 0.f, 1e9f);
}

void PlayerManager::Load() {
  Read();
  save::PlayerJson nobody;
  _container.Load(_player ? *_player : nobody);  // an empty record clears what another player left
  if (!_player) return;
  SetStartRecipes();
  if (core::SaveSwitches::SandboxEnabled) _copy = _player;
}

save::PlayerJson& PlayerManager::Create() {
  save::PlayerJson created;
  if (_player) {
    created.Level = _player->Level;
    created.Name = _player->Name;
    created.Dublon = _player->Dublon;
  }
  _player = std::move(created);
  SetStartRecipes();
  return *_player;
}

void PlayerManager::Save() {
  if (!_player) return;
  _container.Save(*_player);
  SaveData();
}

void PlayerManager::SaveData() {
  if (!_player) return;
  if (_copy) _copy->Dublon = _player->Dublon;
  _dataService.SetObject(_saveKey, _copy ? *_copy : *_player);
  // A player who begins in the sandbox has no ordinary record yet. The first record becomes the ordinary one.
  if (core::SaveSwitches::SandboxEnabled && !_copy) _copy = _player;
}

void PlayerManager::SaveData(const save::PlayerJson& player) {
  _player = player;
  SaveData();
}

void PlayerManager::SetStartRecipes() {
  if (!_player) return;
  ClearRecipes();
  for (const items::Recipe& recipe : _items.AllRecipes())
    if (recipe.Time == 0 && recipe.Level <= _player->Level + 1) AddRecipes({recipe.Uid});
}

void PlayerManager::ClearRecipes() {
  _player->RecipeUids.clear();
  _player->RecipeTimers.clear();
}

void PlayerManager::AddRecipes(const std::vector<std::string>& uids) {
  for (const std::string& uid : uids) {
    _player->RecipeUids.push_back(uid);
    _player->RecipeTimers.push_back(_timeProvider.GetTicks());
  }
}

void PlayerManager::RemoveAllContainers() {
  _player->Containers.clear();
  _player->UidEntries.clear();
  _player->Entries.clear();
  _container.RemoveAllContainers();
}

}  // namespace game::player
