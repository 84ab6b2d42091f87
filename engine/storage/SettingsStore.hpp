// Texts and whole numbers under text keys, kept between runs.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/container/Signal.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

/// Everything is read when the store opens; from then on reads and writes touch memory only, and a commit
/// takes what changed to the disk, whole or not at all. So a commit may follow every stroke of an axe.
class SettingsStore {
 public:
  using IsWhole = bool (*)(const std::string& key, const std::string& text);

  /// Opens the store in a file, which may be missing. A damaged file is put aside under a dated name. The
  /// store then begins with the latest backup of the file, or empty. The same happens when the file is gone.
  /// `isWhole` checks the texts: while it says no to one, the backup isn't renewed, so that `GetBackup` still
  /// has the earlier text. Raises a DatabaseError when the file can't be used at all, such as when another
  /// running game holds it.
  explicit SettingsStore(const Path& file, IsWhole isWhole = nullptr);
  ~SettingsStore();  // commits
  SettingsStore(const SettingsStore&) = delete;

  /// Where the damaged file lies now; empty when it was whole.
  const Path& DamagedFile() const;

  bool Has(std::string_view key) const;
  /// `missing` when the key isn't there or holds a number.
  std::string GetText(std::string_view key, std::string_view missing = "") const;
  /// `missing` when the key isn't there or holds a text.
  std::int64_t GetNumber(std::string_view key, std::int64_t missing = 0) const;
  /// The text of this key in the backup, which is renewed when the store is opened whole and by
  /// `RenewBackup`. "" when the backup has none.
  std::string GetBackup(std::string_view key) const;
  void SetText(std::string_view key, std::string_view value);
  void SetNumber(std::string_view key, std::int64_t value);
  void Delete(std::string_view key);
  /// In the order in which they were first set.
  std::vector<std::string> Keys() const;

  /// False when the disk refused; the changes then wait for the next commit.
  bool Commit();
  /// Makes all earlier commits outlast a power cut, too. Waits for the disk, and returns false when that
  /// refuses.
  bool FlushToDisk();
  /// Renews the backup, so that all earlier commits also outlast a damage of the file. False when the disk
  /// refuses, or while something isn't whole.
  bool RenewBackup();
  /// Whether the disk still takes in earlier commits. The next one would have to wait for it.
  bool IsBusy() const;
  /// Fires before each commit, so that listeners can add to it. Only a command of play scripts listens at
  /// present.
  Signal<> Committing;
  /// Fires after each commit: everything that was set before it outlasts a killed game.
  Signal<> Committed;
  /// Fires when the disk has refused a commit.
  Signal<> Refused;

 private:
  bool Write();

  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace engine
