#include "game/save/SaveDataManager.hpp"

#include <algorithm>
#include <array>

#include "engine/base/Log.hpp"
#include "game/core/D.hpp"
#include "game/core/DataService.hpp"
#include "game/save/ReadWhole.hpp"

namespace game::save {
namespace {

using core::D;

struct KeyList {
  std::vector<std::string> Keys;
  FIELDS(KeyList, Keys)
};

/// What else lies in the settings: it belongs to this device.
constexpr auto kOfTheDevice = std::to_array<std::string_view>(
    {SaveDataManager::KEYS_SAVE_KEY, SaveDataManager::TIME_SAVE_KEY, SaveDataManager::AWAIT_SAVE_KEY,
     "fb.id.key", "pgs.id.key", "gc.id.key", "gc.sign.in.key", "conversions", "tutorial.done.event.send"});

std::vector<std::string> KeysOfTheGame(const engine::SettingsStore& settings) {
  std::vector<std::string> keys = settings.Keys();
  std::erase_if(keys, [](const std::string& key) {
    return key.ends_with(core::kUnreadable) || std::ranges::find(kOfTheDevice, key) != kOfTheDevice.end();
  });
  return keys;
}

}  // namespace

SaveDataManager::SaveDataManager() {
  _settings.Committing.Listen(this, &SaveDataManager::WriteNewKeys);
  Load();
}

void SaveDataManager::AddKey(const std::string& key) {
  if (!_known.insert(key).second) return;
  _keys.push_back(key);
  _hasNew = true;
}

void SaveDataManager::Save(const std::string& time) {
  if (!_isWritten) WriteKeys();
  _settings.SetText(TIME_SAVE_KEY, time);
}

void SaveDataManager::Load() {
  D::Log("[Poldra] SaveDataManager Load");
  if (!_settings.Has(KEYS_SAVE_KEY)) return;
  D::Log("[Poldra] SaveDataManager Has key");
  const auto written = ReadWhole<KeyList>(_settings.GetText(KEYS_SAVE_KEY));
  if (!written) engine::LogError("the list of the player's keys can't be read and is made anew");
  const std::vector<std::string> stored = written ? written->Keys : KeysOfTheGame(_settings),
                                 ofThisRun = std::exchange(_keys, {});
  _known.clear();
  for (const auto* keys : {&stored, &ofThisRun})
    for (const std::string& key : *keys)
      // A deleted one may still be written down.
      if (_settings.Has(key) && _known.insert(key).second) _keys.push_back(key);
  _isWritten = written && _keys == written->Keys;
  for (const std::string& key : _keys) D::Log("[Poldra] SaveDataManager Load key =", key);
}

std::string SaveDataManager::GetTime() const {
  const std::string time = _settings.GetText(TIME_SAVE_KEY);
  D::Log("[Poldra] SaveDataManager GetTime time =", time);
  return time;
}

void SaveDataManager::SetAwaitsCloud(bool awaits) {
  awaits ? _settings.SetNumber(AWAIT_SAVE_KEY, 1) : _settings.Delete(AWAIT_SAVE_KEY);
}

void SaveDataManager::Clear() {
  D::Log("[Poldra] SaveDataManager Clear");
  for (const std::string& key : _keys) _settings.Delete(key);
  _keys.clear();
  _known.clear();
  _hasNew = false;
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
  _hasNew = false;
}

void SaveDataManager::WriteNewKeys() {
  if (_hasNew) WriteKeys();
}

}  // namespace game::save
