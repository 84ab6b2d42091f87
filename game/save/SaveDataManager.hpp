// Which keys belong to the player's game, and when they last went to the cloud. Logins and the like lie in
// the same settings, but are no part of a save.
#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace game::save {

class SaveDataManager {
 public:
  static constexpr const char* KEYS_SAVE_KEY = "keys.save.key";
  static constexpr const char* TIME_SAVE_KEY = "time.save.key";
  static constexpr const char* AWAIT_SAVE_KEY = "await.save.key";

  SaveDataManager();
  ~SaveDataManager() { WriteNewKeys(); }

  /// The list is written down with the next commit, whoever makes it: a key that was set shortly before the
  /// game ended still counts later.
  void AddKey(const std::string& key);
  void Save(const std::string& time);
  /// Takes up the keys that were written down, besides those of this run.
  void Load();
  std::string GetTime() const;  // Unix milliseconds; "" when nothing was uploaded yet
  /// This device had no player, or none that could be read, and the cloud may hold one. Nothing is uploaded
  /// over it until the start of the game has settled which one goes on.
  bool AwaitsCloud() const { return _settings.Has(AWAIT_SAVE_KEY); }
  void SetAwaitsCloud(bool awaits);
  const std::vector<std::string>& GetKeys() const { return _keys; }
  /// Ends the player's game: every one of its keys goes, and the upload's time.
  void Clear();
  void Delete(const std::string& uid);

 private:
  void WriteKeys();
  void WriteNewKeys();

  engine::SettingsStore& _settings = engine::Bound();
  std::vector<std::string> _keys;  // in the order of their first write
  std::unordered_set<std::string> _known;
  bool _isWritten = false;  // all of them, and no other
  bool _hasNew = false;     // that aren't written
};

}  // namespace game::save
