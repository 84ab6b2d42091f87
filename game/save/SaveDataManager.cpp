#include "game/save/SaveDataManager.hpp"

#include <algorithm>
#include <array>

#include "game/core/D.hpp"
#include "game/core/DataService.hpp"
#include "game/save/SaveHistory.hpp"

namespace game::save {
namespace {

using core::D;

/// What else lies in the settings: it belongs to this device. The last one is a list of earlier versions.
constexpr auto kOfTheDevice = std::to_array<std::string_view>(
    {SaveDataManager::TIME_SAVE_KEY, SaveDataManager::AWAIT_SAVE_KEY, SaveDataManager::DAMAGED_KEY,
     SaveHistory::SEEN_KEY, SaveHistory::TAKEN_KEY, "fb.id.key", "pgs.id.key", "gc.id.key", "gc.sign.in.key",
     "conversions", "tutorial.done.event.send", "keys.save.key"});

bool IsTorn(const std::string& text) {
  return (text.starts_with('{') || text.starts_with('[')) && !engine::Reader(text).IsValid();
}

}  // namespace

SaveDataManager::SaveDataManager() {
  if (_settings.PutAside().empty()) return;
  _settings.SetText(DAMAGED_KEY, _settings.PutAside().string());
  SetAwaitsCloud(true);
}

std::vector<std::string> SaveDataManager::GetKeys() const {
  std::vector<std::string> keys = _settings.Keys();
  std::erase_if(keys, [](const std::string& key) {
    return key.ends_with(core::kUnreadable) || std::ranges::find(kOfTheDevice, key) != kOfTheDevice.end();
  });
  return keys;
}

std::vector<std::string> SaveDataManager::GetDamagedKeys() const {
  std::vector<std::string> keys = GetKeys();
  std::erase_if(keys, [this](const std::string& key) { return !IsTorn(_settings.GetText(key)); });
  return keys;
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
  for (const std::string& key : GetKeys()) _settings.Delete(key);
  _settings.Delete(TIME_SAVE_KEY);
  _settings.Delete(SaveHistory::TAKEN_KEY);
}

}  // namespace game::save
