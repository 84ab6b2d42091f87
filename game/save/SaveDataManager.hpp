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
  static constexpr const char* VERSION_KEY = "Save.Version";  // of the game that has written a life
  static constexpr const char* TIME_SAVE_KEY = "time.save.key";
  static constexpr const char* AWAIT_SAVE_KEY = "await.save.key";
  static constexpr const char* DAMAGED_KEY = "damaged.save";
  static constexpr const char* PLAYED_ON_KEY = "played.on";

  SaveDataManager();

  /// Anything else in the settings stays as it is, whatever a save from elsewhere says of it.
  static bool IsOfTheGame(const std::string& key);
  /// In the order of their first write.
  std::vector<std::string> GetKeys() const;
  /// Whether a stored text is no torn record, nor one without the list that it is there for.
  static bool IsWhole(const std::string& key, const std::string& text);
  /// The keys whose texts aren't.
  std::vector<std::string> GetDamagedKeys() const;
  /// These, and with the pockets the mailbox or the other way round: what was taken out of it lies in them.
  /// Both have to be of the same moment, or it would be gone, or there twice.
  std::vector<std::string> GetKeysToMend() const;
  /// Puts those in order again, as far as the copy of an earlier start has them, and notes that for the
  /// player.
  void Mend();
  void Save(const std::string& time) { _settings.SetText(TIME_SAVE_KEY, time); }
  std::string GetTime() const;  // Unix milliseconds; "" when nothing was uploaded yet
  /// Since the last upload, so no other device can have it.
  bool HasPlayedOn() const { return _settings.Has(PLAYED_ON_KEY); }
  void SetPlayedOn(bool has) { Note(PLAYED_ON_KEY, has); }
  /// This device had no player, or something that could not be read, and the cloud may hold what is newer.
  /// Nothing is uploaded over it until the start of the game has settled which one goes on.
  bool AwaitsCloud() const { return _settings.Has(AWAIT_SAVE_KEY); }
  void SetAwaitsCloud(bool awaits) { Note(AWAIT_SAVE_KEY, awaits); }
  /// Where the file of a damaged save is kept, until the player has been told; "" when there is none.
  std::string GetDamagedFile() const { return _settings.GetText(DAMAGED_KEY); }
  void ForgetDamagedFile() { _settings.Delete(DAMAGED_KEY); }
  /// What `Mend` had to do in this run.
  enum class Mended { Nothing, FromCopy, NotAll };
  Mended GetMended() const { return _mended; }
  void ForgetMended() { _mended = Mended::Nothing; }
  /// Ends the player's game: every one of its keys goes, and the upload's time.
  void Clear();
  /// A life has ended, and its scene goes on until the next one is there. As long as it does, nothing but
  /// these keys may be written.
  void KeepOnly(std::vector<std::string> keys, engine::Ref<engine::Alive> scene);
  bool MayWrite(const std::string& key) const;

 private:
  void Note(const char* key, bool on) { on ? _settings.SetNumber(key, 1) : _settings.Delete(key); }

  engine::SettingsStore& _settings = engine::Bound();
  engine::Ref<engine::Alive> _ending;
  std::vector<std::string> _kept;
  Mended _mended = Mended::Nothing;
};

}  // namespace game::save
