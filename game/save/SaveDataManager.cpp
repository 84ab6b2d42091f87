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

}  // namespace

SaveDataManager::SaveDataManager(engine::SettingsStore& settings) : _settings(settings) { Load(); }

void SaveDataManager::AddKey(const std::string& key) {
  if (!_known.insert(key).second) return;
  _keys.push_back(key);
  WriteKeys();
}

void SaveDataManager::Save(const std::string& time) {
  if (!_isWritten) WriteKeys();
  _settings.SetText(TIME_SAVE_KEY, time);
}

void SaveDataManager::Load() {
  D::Log("[Poldra] SaveDataManager Load");
  const auto stored = engine::FromText<KeyList>(_settings.GetText(KEYS_SAVE_KEY));
  if (!stored) return;
  D::Log("[Poldra] SaveDataManager Has key");
  const std::vector<std::string> ofThisRun = std::exchange(_keys, {});
  _known.clear();
  for (const auto* keys : {&stored->Keys, &ofThisRun})
    for (const std::string& key : *keys)
      // A deleted one may still be written down.
      if (_settings.Has(key) && _known.insert(key).second) _keys.push_back(key);
  _isWritten = _keys == stored->Keys;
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
  _known.clear();
  _settings.Delete(KEYS_SAVE_KEY);
  _settings.Delete(TIME_SAVE_KEY);
}

void SaveDataManager::Delete(const std::string& uid) {
  D::Log("[Poldra] SaveDataManager Delete uid =", uid);
  if (_known.erase(uid)) std::erase(_keys, uid);
  _isWritten = false;
  _settings.Commit();
}

void SaveDataManager::WriteKeys() {
  _settings.SetText(KEYS_SAVE_KEY, engine::ToText(KeyList{_keys}));
  _isWritten = true;
}

}  // namespace game::save
