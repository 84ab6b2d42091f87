#include "game/save/SaveDataManager.hpp"

#include <algorithm>
#include <array>

#include "game/core/D.hpp"
#include "game/core/DataService.hpp"
#include "game/save/SaveHistory.hpp"

namespace game::save {
namespace {

using core::D;

/// The other keys in the settings, which belong to this device. Only earlier versions wrote the last one.
constexpr auto kOfTheDevice = std::to_array<std::string_view>(
    {SaveDataManager::TIME_SAVE_KEY, SaveDataManager::AWAIT_SAVE_KEY, SaveDataManager::DAMAGED_KEY,
     SaveDataManager::PLAYED_ON_KEY, SaveHistory::SEEN_KEY, SaveHistory::TAKEN_KEY, "fb.id.key", "pgs.id.key",
     "gc.id.key", "gc.sign.in.key", "conversions", "tutorial.done.event.send", "restore.inapp.data",
     "keys.save.key"});

constexpr const char *kPlayer = "Player.Data", *kMail = "mail.messages.data";

/// The list that each of these records always has, even when it is empty. A record without it is damaged, and
/// would leave the player with empty pockets or without a dove.
constexpr std::pair<std::string_view, const char*> kLists[] = {
    {kPlayer, "Containers"},
    {"save.data.list.new.build.ordinary_build", "Data1"},
    {"save.data.list.new.build.sandbox_build", "Data1"},
    {"save.started.event.quests", "Quests"},
    {"Quests.Progress", "Quests"},
    {kMail, "Messages"},
    {"skills.now", "List"},
};

}  // namespace

SaveDataManager::SaveDataManager() {
  if (_settings.DamagedFile().empty()) return;
  _settings.SetText(DAMAGED_KEY, _settings.DamagedFile().string());
  SetAwaitsCloud(true);
  _settings.Commit();  // or the next start wouldn't know that this is only an older copy
}

bool SaveDataManager::IsOfTheGame(const std::string& key) {
  return !key.ends_with(core::kUnreadable) && std::ranges::find(kOfTheDevice, key) == kOfTheDevice.end();
}

std::vector<std::string> SaveDataManager::GetKeys() const {
  std::vector<std::string> keys = _settings.Keys();
  std::erase_if(keys, [](const std::string& key) { return !IsOfTheGame(key); });
  return keys;
}

bool SaveDataManager::IsWhole(const std::string& key, const std::string& text) {
  if (key.ends_with(core::kUnreadable)) return true;  // the game never loads these copies
  const auto list = std::ranges::find(kLists, key, &std::pair<std::string_view, const char*>::first);
  const bool hasList = list != std::end(kLists);
  if (!hasList && !text.starts_with('{') && !text.starts_with('[')) return true;
  engine::JsonReader reader(text);
  return reader.IsValid() && (!hasList || (reader.Enter(list->second) && reader.IsList()));
}

std::vector<std::string> SaveDataManager::GetDamagedKeys() const {
  std::vector<std::string> keys = GetKeys();
  std::erase_if(keys, [this](const std::string& key) { return IsWhole(key, _settings.GetText(key)); });
  return keys;
}

std::vector<std::string> SaveDataManager::GetKeysToRepair() const {
  std::vector<std::string> keys = GetDamagedKeys();
  const auto isDamaged = [&](const char* key) { return std::ranges::count(keys, key) > 0; };
  const char* const whole = isDamaged(kPlayer) ? kMail : kPlayer;
  if (isDamaged(kPlayer) != isDamaged(kMail) && _settings.Has(whole)) keys.push_back(whole);
  return keys;
}

void SaveDataManager::RepairFromBackup() {
  for (const std::string& key : GetKeysToRepair()) {
    const std::string backup = _settings.GetBackup(key);
    const bool hasBackup = !backup.empty() && IsWhole(key, backup);
    if (hasBackup)
      _settings.SetText(key, backup);
    else if (IsWhole(key, _settings.GetText(key)))
      continue;
    else if (!engine::JsonReader(_settings.GetText(key)).IsValid())
      _settings.Delete(key);
    _repairResult =
        hasBackup && _repairResult != RepairResult::NotAll ? RepairResult::FromBackup : RepairResult::NotAll;
  }
}

std::string SaveDataManager::GetTime() const {
  const std::string time = _settings.GetText(TIME_SAVE_KEY);
  D::Log("[Poldra] SaveDataManager GetTime time =", time);
  return time;
}

void SaveDataManager::Clear() {
  D::Log("[Poldra] SaveDataManager Clear");
  for (const std::string& key : GetKeys()) _settings.Delete(key);
  _settings.Delete(TIME_SAVE_KEY);
  _settings.Delete(PLAYED_ON_KEY);
  _settings.Delete(SaveHistory::TAKEN_KEY);
}

void SaveDataManager::KeepOnly(std::vector<std::string> keys, engine::Ref<engine::Alive> scene) {
  _kept = std::move(keys);
  _ending = std::move(scene);
}

bool SaveDataManager::MayWrite(const std::string& key) const {
  return !_ending || std::ranges::count(_kept, key) > 0;
}

}  // namespace game::save
