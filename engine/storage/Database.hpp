// A small SQL database in one file. Values reach a statement only as bound parameters:
//   Query query = database.Prepare("SELECT name FROM players WHERE score > ?");
//   for (query.Bind(100); query.Next();) names.push_back(query.Text(0));
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/storage/Files.hpp"

namespace engine {

struct DatabaseError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
/// Thrown when the file is no database, or a broken one.
struct DamageError : DatabaseError {
  using DatabaseError::DatabaseError;
};

/// A prepared statement; it must not outlive its database.
class Query {
 public:
  /// Begins anew with these values in place of the question marks.
  template <class... Values>
  Query& Bind(const Values&... values) {
    Reset();
    int place = 0;
    (Put(++place, values), ...);
    return *this;
  }
  /// Goes to the next row; false after the last one. Statements without rows do their work here.
  bool Next();
  /// Binds the values and goes through all rows.
  template <class... Values>
  void Run(const Values&... values) {
    Bind(values...);
    while (Next()) {
    }
  }

  // The values of the current row, by column from 0.
  std::string Text(int column) const;
  std::int64_t Number(int column) const;
  bool IsText(int column) const;

 private:
  friend class Database;
  explicit Query(void* statement);
  void Reset();
  void Put(int place, std::string_view text);
  void Put(int place, std::int64_t number);
  template <std::integral T>
  void Put(int place, T number) {
    Put(place, static_cast<std::int64_t>(number));
  }

  std::unique_ptr<void, void (*)(void*)> _statement;
};

class Database {
 public:
  /// Opens or makes a file, which no other program can use meanwhile. Without a name the database lives in
  /// memory. `schema` makes the tables, and fails for a file of another program. A damaged file is put aside
  /// under a dated name, with a line in the log. Its backup from when it was last opened whole takes its
  /// place, or else an empty database. A missing file counts as damaged if it has a backup. A write-ahead log
  /// that was left by another file is moved away, as far as that can be told. `isWhole` checks what the
  /// tables hold: while it says no, the backup isn't renewed. It can also raise a DamageError. Raises a
  /// StartupError when the file is write-protected.
  explicit Database(const Path& file = {}, const std::string& schema = "",
                    const std::function<bool(Database&)>& isWhole = nullptr);
  /// Where the damaged file lies now; empty when it was whole.
  const Path& DamagedFile() const { return _aside; }

  void Run(const std::string& sql);  // several statements, without values
  Query Prepare(std::string_view sql);
  /// Runs `changes` as one transaction: all of it reaches the file, or nothing when it throws. When the disk
  /// refuses, `changes` may run a second time.
  void InTransaction(const std::function<void()>& changes);
  /// Commits outlive a killed game. After this call they outlive a power cut as well. It waits for the disk,
  /// and returns false when that refuses.
  bool FlushToDisk();
  /// Renews the backup that takes the place of a damaged file, with all that was committed. Only to be called
  /// while the tables are whole. False when the disk refuses: then the backup stays as it was.
  bool RenewBackup();
  /// Makes the tables of the backup readable as "backup.NAME" while `read` runs. Does nothing without a
  /// backup.
  void ReadBackup(const std::function<void()>& read);
  /// Whether the disk still takes in earlier commits. The next one would have to wait for it.
  bool IsBusy() const;

 private:
  void Connect(const Path& file);
  void Open(const Path& file, const std::string& schema);
  void MoveForeignLogAway(const Path& file);
  void ChooseNumber();
  void RestoreBackup(const Path& file, const std::string& why);
  void OpenAgain(const Path& file, const std::string& schema);
  void Commit(const std::function<void()>& changes);

  Path _file, _aside;
  std::uint32_t _number = 0;
  std::unique_ptr<void, void (*)(void*)> _connection;
  // The work that moves the log. It uses the connection, and is declared after it so as to end first.
  std::unique_ptr<std::future<void>> _moving = std::make_unique<std::future<void>>();
};

}  // namespace engine
