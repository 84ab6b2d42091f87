// Which of the stored settings belong to the player's game, and when they last went to the cloud. Logins and
// the like lie in the same settings, but are no part of a save.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.hpp"
#include "engine/container/Bound.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace game::save {

class SaveDataManager {
 public:
  static constexpr const char* VERSION_KEY = "Save.Version";  // the game's version that wrote the save
  static constexpr const char* TIME_SAVE_KEY = "time.save.key";
  static constexpr const char* AWAIT_SAVE_KEY = "await.save.key";
  static constexpr const char* DAMAGED_KEY = "damaged.save";
  static constexpr const char* PLAYED_ON_KEY = "played.on";

  SaveDataManager();

  /// Whether this key belongs to the player's game. A save from the cloud replaces only such keys.
  static bool IsOfTheGame(const std::string& key);
  /// The keys of the player's game, in the order of their first write.
  std::vector<std::string> GetKeys() const;
  /// False for a damaged record, and for one that lacks its list, such as a player without "Containers".
  static bool IsWhole(const std::string& key, const std::string& text);
  /// The keys of the game whose texts aren't whole.
  std::vector<std::string> GetDamagedKeys() const;
  /// The damaged keys. If only the player or only the mailbox is damaged, both are listed: with backups of
  /// different moments, a thing taken out of the mailbox would be gone, or there twice.
  std::vector<std::string> GetKeysToRepair() const;
  /// Takes the texts of `GetKeysToRepair` from the backup of an earlier start, as far as the backup has them.
  /// `GetRepairResult` tells the result.
  void RepairFromBackup();
  void Save(const std::string& time) { _settings.SetText(TIME_SAVE_KEY, time); }
  std::string GetTime() const;  // Unix milliseconds; "" when nothing was uploaded yet
  /// Whether the game went on after the last upload. No other device can have that part.
  bool HasPlayedOn() const { return _settings.Has(PLAYED_ON_KEY); }
  void SetPlayedOn(bool has) { Note(PLAYED_ON_KEY, has); }
  /// True when this device had no player, or couldn't read something, and the cloud may hold a newer game.
  /// Nothing is uploaded until the start of the game has settled which game goes on.
  bool AwaitsCloud() const { return _settings.Has(AWAIT_SAVE_KEY); }
  void SetAwaitsCloud(bool awaits) { Note(AWAIT_SAVE_KEY, awaits); }
  /// Where the file of a damaged save is kept, until the player has been told; "" when there is none.
  std::string GetDamagedFile() const { return _settings.GetText(DAMAGED_KEY); }
  void ForgetDamagedFile() { _settings.Delete(DAMAGED_KEY); }
  /// What `RepairFromBackup` had to do in this run.
  enum class RepairResult { Nothing, FromBackup, NotAll };
  RepairResult GetRepairResult() const { return _repairResult; }
  void ForgetRepairResult() { _repairResult = RepairResult::Nothing; }
  /// Deletes the player's game: all of its keys, and the time of its upload.
  void Clear();
  /// Lets only `keys` be written as long as `scene` lives. The player's life has ended there, and what the
  /// scene still does must not get into the next life.
  void KeepOnly(std::vector<std::string> keys, engine::Ref<engine::Alive> scene);
  bool MayWrite(const std::string& key) const;

 private:
  void Note(const char* key, bool on) { on ? _settings.SetNumber(key, 1) : _settings.Delete(key); }

  engine::SettingsStore& _settings = engine::Bound();
  engine::Ref<engine::Alive> _ending;
  std::vector<std::string> _kept;
  RepairResult _repairResult = RepairResult::Nothing;
};

}  // namespace game::save
