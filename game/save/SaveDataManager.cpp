#include "game/save/SaveDataManager.hpp"

#include <algorithm>

#include "engine/base/Fields.hpp"
#include "game/core/D.hpp"

namespace game::save {
namespace {

using core::D;

struct KeyList {
  std::vector<std::string> Keys;
  FIELDS(KeyList, Keys)
};

void AddOnce(std::vector<std::string>& keys, const std::string& key) {
  if (std::find(keys.begin(), keys.end(), key) == keys.end()) keys.push_back(key);
}

}  // namespace

SaveDataManager::SaveDataManager(engine::SettingsStore& settings) : _settings(settings) { Load(); }

void SaveDataManager::AddKey(const std::string& key) {
  const size_t known = _keys.size();
  AddOnce(_keys, key);
  if (_keys.size() > known) WriteKeys();
}

void SaveDataManager::Save(const std::string& time) {
  WriteKeys();
  _settings.SetText(TIME_SAVE_KEY, time);
}

void SaveDataManager::Load() {
  D::Log("[Poldra] SaveDataManager Load");
  const auto stored = engine::FromText<KeyList>(_settings.GetText(KEYS_SAVE_KEY));
  if (!stored) return;
  D::Log("[Poldra] SaveDataManager Has key");
  std::vector<std::string> keys;
  for (const std::string& key : stored->Keys)
    if (_settings.Has(key)) AddOnce(keys, key);  // a deleted one may still be written down
  for (const std::string& key : _keys) AddOnce(keys, key);
  _keys = std::move(keys);
  for (const std::string& key : _keys) D::Log("[Poldra] SaveDataManager Load key =", key);
}

std::string SaveDataManager::GetTime() const {
  const std::string time = _settings.GetText(TIME_SAVE_KEY);
  D::Log("[Poldra] SaveDataManager GetTime time =", time);
  return time;
}

void SaveDataManager::Clear() {
  D::Log("[Poldra] SaveDataManager Clear");
  for (const std::string& key : _keys) _settings.Delete(key);
  _keys.clear();
  _settings.Delete(KEYS_SAVE_KEY);
  _settings.Delete(TIME_SAVE_KEY);
}

void SaveDataManager::Delete(const std::string& uid) {
  D::Log("[Poldra] SaveDataManager Delete uid =", uid);
  std::erase(_keys, uid);
  _settings.Commit();
}

void SaveDataManager::WriteKeys() { _settings.SetText(KEYS_SAVE_KEY, engine::ToText(KeyList{_keys})); }

}  // namespace game::save
