#include "engine/storage/Database.hpp"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <chrono>
#include <optional>
#include <system_error>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/StartupError.hpp"

namespace engine {
namespace {

sqlite3* Connection(void* connection) { return static_cast<sqlite3*>(connection); }
sqlite3_stmt* Statement(void* statement) { return static_cast<sqlite3_stmt*>(statement); }

void Check(int result, sqlite3* connection) {
  if (result == SQLITE_OK || result == SQLITE_DONE || result == SQLITE_ROW) return;
  if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw DamageError(sqlite3_errmsg(connection));
  throw DatabaseError(sqlite3_errmsg(connection));
}

Path BackupOf(const Path& file) { return file.string() + ".copy"; }

/// Waits until the file outlasts a power cut. False when the disk refuses.
bool SyncToDisk(const Path& file) {
  const int number = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  const bool isOnDisk = number >= 0 && fdatasync(number) == 0;
  return (number < 0 || close(number) == 0) && isOnDisk;
}

/// The number that a file has in common with its log, as it stands in the file itself. None in a damaged
/// file.
std::optional<std::uint32_t> NumberIn(const Path& file) {
  constexpr size_t kHeader = 100, kNumber = 68;  // where SQLite keeps the "application_id"
  const std::string bytes = files::Read(file).value_or("");
  if (!bytes.starts_with("SQLite format 3") || bytes.size() < kHeader) return std::nullopt;
  return BigEndian(bytes, kNumber, 4);
}

/// Renames a damaged file, and its log of commits that haven't reached the file yet, so that nothing is lost.
Path MoveAside(const Path& file, const std::string& why) {
  Path aside = file;
  aside += "." + clock::DateText(clock::Local());
  while (files::Exists(aside)) aside += "_";
  std::error_code error;
  std::filesystem::rename(file, aside, error);
  if (error) throw DatabaseError(file.string() + " is damaged and can't be put aside: " + error.message());
  std::filesystem::rename(file.string() + "-wal", aside.string() + "-wal", error);
  LogError(file.filename().string() + " is damaged (" + why + "); it is kept as " + aside.string());
  return aside;
}

bool IsRunning(const std::future<void>& work) {
  return work.valid() && work.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

int MoveLogNow(sqlite3* connection) {
  return sqlite3_wal_checkpoint_v2(connection, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

/// Called after each commit: moves a log that has grown long into the main file, and so makes room for the
/// next commits. Otherwise the log would grow to many times the size of the data. The disk takes its time for
/// that, so another thread waits for it.
int MoveLog(void* moving, sqlite3* connection, const char*, int pages) {
  constexpr int kMany = 100;
  auto& work = *static_cast<std::future<void>*>(moving);
  if (pages < kMany || IsRunning(work)) return SQLITE_OK;
  try {
    work = std::async(std::launch::async, [connection] { MoveLogNow(connection); });
  } catch (const std::system_error& error) {  // the next commit tries again
    LogWarning("no thread for the database: " + std::string(error.what()));
  }
  return SQLITE_OK;
}

}  // namespace

Query::Query(void* statement) : _statement(statement, [](void* old) { sqlite3_finalize(Statement(old)); }) {}

void Query::Reset() { sqlite3_reset(Statement(_statement.get())); }

void Query::Put(int place, std::string_view text) {
  sqlite3_stmt* statement = Statement(_statement.get());
  // A view without text would be bound as NULL.
  const char* start = text.empty() ? "" : text.data();
  Check(sqlite3_bind_text64(statement, place, start, text.size(), SQLITE_TRANSIENT, SQLITE_UTF8),
        sqlite3_db_handle(statement));
}

void Query::Put(int place, std::int64_t number) {
  sqlite3_stmt* statement = Statement(_statement.get());
  Check(sqlite3_bind_int64(statement, place, number), sqlite3_db_handle(statement));
}

bool Query::Next() {
  sqlite3_stmt* statement = Statement(_statement.get());
  const int result = sqlite3_step(statement);
  if (result == SQLITE_ROW) return true;
  sqlite3_reset(statement);  // an open statement would hold its transaction open
  Check(result, sqlite3_db_handle(statement));
  return false;
}

std::string Query::Text(int column) const {
  sqlite3_stmt* statement = Statement(_statement.get());
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  return text ? std::string(text, sqlite3_column_bytes(statement, column)) : "";
}

std::int64_t Query::Number(int column) const {
  return sqlite3_column_int64(Statement(_statement.get()), column);
}

bool Query::IsText(int column) const {
  return sqlite3_column_type(Statement(_statement.get()), column) == SQLITE_TEXT;
}

Database::Database(const Path& file, const std::string& schema, const std::function<bool(Database&)>& isWhole)
    : _file(file), _connection(nullptr, [](void* old) { sqlite3_close(Connection(old)); }) {
  if (file.has_parent_path()) files::MakeFolder(file.parent_path());
  const bool isOld = !file.empty() && files::Exists(file);
  try {
    const bool isGone = !file.empty() && files::Size(file) <= 0;
    if (isGone && files::Exists(BackupOf(file))) throw DamageError("it is empty or gone");
    if (isOld && files::Size(file.string() + "-wal") > 0) MoveForeignLogAway(file);
    Open(file, schema);
    if (isOld && (!isWhole || isWhole(*this))) RenewBackup();
  } catch (const DamageError& error) {
    _connection.reset();
    RestoreBackup(file, error.what());
    OpenAgain(file, schema);
  } catch (const DatabaseError& error) {
    throw DatabaseError(file.string() + ": " + error.what());
  }
  // The log belongs to this file, so it may move into it when the database closes.
  sqlite3_db_config(Connection(_connection.get()), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
  if (!file.empty()) ChooseNumber();
}

/// Renames a log that belongs to another file. A player who puts an older file back can leave the log of a
/// killed game beside it, which would ruin that file.
void Database::MoveForeignLogAway(const Path& file) {
  const auto own = NumberIn(file);  // before `Connect`: closing the file would release SQLite's lock
  Connect(file);
  const auto tell = [this](const char* what) {
    Query told = Prepare(what);
    told.Next();
    return told.Number(0);
  };
  const auto number = static_cast<std::uint32_t>(tell("PRAGMA application_id"));
  // Older games gave no number. But no database file gets smaller, so the log of a smaller file belongs to
  // another.
  const bool isOfSmaller = tell("PRAGMA page_count") * tell("PRAGMA page_size") < files::Size(file);
  _connection.reset();
  if (!own || (number ? number == *own : !isOfSmaller)) return;
  const Path left = file.string() + ".log";
  std::error_code error;
  std::filesystem::rename(file.string() + "-wal", left, error);
  if (error) throw DatabaseError("the log beside it is another file's: " + error.message());
  LogWarning("the log beside " + file.string() + " was another file's; it is kept as " + left.string());
}

/// Gives the file and its log a new number, which copies from earlier runs don't have. The number reaches the
/// file itself before any other change is committed. Where that fails they have no number, as in older games.
void Database::ChooseNumber() {
  try {
    if (!FlushToDisk()) return;
    sqlite3_randomness(sizeof _number, &_number);
    Commit([] {});
    if (FlushToDisk()) return;
  } catch (const DatabaseError& error) {
    LogWarning(_file.string() + " gets no number: " + error.what());
  }
  _number = 0;
}

/// Puts the backup in the place of a damaged file, which stays there until the backup lies whole beside it.
void Database::RestoreBackup(const Path& file, const std::string& why) {
  const Path fresh = file.string() + ".new";
  std::error_code error;
  const bool hasBackup = files::Exists(BackupOf(file));
  if (hasBackup)
    std::filesystem::copy_file(BackupOf(file), fresh, std::filesystem::copy_options::overwrite_existing,
                               error);
  if (error)
    throw DatabaseError("no copy can take the place of the damaged " + file.string() + ": " +
                        error.message());
  if (!files::Exists(file)) files::Append(file, "");  // what is gone is put aside like an empty one
  _aside = MoveAside(file, why);
  if (hasBackup) std::filesystem::rename(fresh, file, error);
}

void Database::OpenAgain(const Path& file, const std::string& schema) {
  try {
    Open(file, schema);
  } catch (const DamageError&) {
    _connection.reset();
    files::Delete(file);
    Open(file, schema);
  }
}

bool Database::RenewBackup() {
  const Path fresh = BackupOf(_file).string() + ".new";
  files::Delete(fresh);
  std::error_code error;
  try {
    Prepare("VACUUM INTO ?").Run(fresh.string());
    if (SyncToDisk(fresh)) std::filesystem::rename(fresh, BackupOf(_file), error);
    if (!error && !files::Exists(fresh)) return true;
  } catch (const DatabaseError& refused) {
    LogWarning("no backup of " + _file.string() + ": " + refused.what());
  }
  files::Delete(fresh);
  return false;
}

void Database::Connect(const Path& file) {
  sqlite3* connection = nullptr;
  const int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &connection);
  _connection.reset(connection);
  Check(result, connection);
  if (sqlite3_db_readonly(connection, "main") == 1) throw StartupError("MayNotWrite", file.string());
  // Until a log is known to belong to this file, it isn't moved into it when the database closes.
  sqlite3_db_config(connection, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  // A commit of a write-ahead log survives a killed process without waiting for the disk. Holding the file
  // alone keeps a second game from writing over the first one's, and needs no shared memory.
  Run("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
}

void Database::Open(const Path& file, const std::string& schema) {
  Connect(file);
  sqlite3* connection = Connection(_connection.get());
  // On some systems SQLite also wipes deleted data, so that a commit writes twice as much.
  Run("PRAGMA secure_delete = FAST");
  sqlite3_wal_hook(connection, MoveLog, _moving.get());
  Query check = Prepare("PRAGMA quick_check(1)");
  if (check.Next() && check.Text(0) != "ok") throw DamageError("its pages don't fit together");
  if (sqlite3_db_readonly(connection, "main") == 1) throw DamageError("it says that it is only to be read");
  const int made = sqlite3_exec(connection, schema.c_str(), nullptr, nullptr, nullptr);
  if (made == SQLITE_ERROR)
    throw DamageError("not the game's own: " + std::string(sqlite3_errmsg(connection)));
  Check(made, connection);
}

void Database::Run(const std::string& sql) {
  sqlite3* connection = Connection(_connection.get());
  Check(sqlite3_exec(connection, sql.c_str(), nullptr, nullptr, nullptr), connection);
}

Query Database::Prepare(std::string_view sql) {
  sqlite3* connection = Connection(_connection.get());
  sqlite3_stmt* statement = nullptr;
  const int result = sqlite3_prepare_v3(connection, sql.data(), static_cast<int>(sql.size()),
                                        SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
  Check(result, connection);
  return Query(statement);
}

void Database::ReadBackup(const std::function<void()>& read) {
  if (!files::Exists(BackupOf(_file))) return;
  const auto trying = [this](const std::function<void()>& what) {
    try {
      what();
      return true;
    } catch (const DatabaseError& error) {
      LogWarning("the backup of " + _file.string() + " can't be read: " + error.what());
      return false;
    }
  };
  if (!trying([&] { Prepare("ATTACH ? AS backup").Run(BackupOf(_file).string()); })) return;
  trying([&] {
    Query check = Prepare("PRAGMA backup.quick_check(1)");
    if (check.Next() && check.Text(0) != "ok") throw DamageError("its pages don't fit together");
    read();
  });
  Run("DETACH backup");
}

bool Database::FlushToDisk() { return MoveLogNow(Connection(_connection.get())) == SQLITE_OK; }

bool Database::IsBusy() const { return IsRunning(*_moving); }

void Database::InTransaction(const std::function<void()>& changes) {
  try {
    Commit(changes);
  } catch (const DatabaseError&) {
    // A full disk may still have room in the log, once that has moved into the main file.
    if (MoveLogNow(Connection(_connection.get())) != SQLITE_OK) throw;
    Commit(changes);
  }
}

void Database::Commit(const std::function<void()>& changes) {
  Run("BEGIN IMMEDIATE");
  try {
    changes();
    Run("PRAGMA application_id = " + std::to_string(static_cast<std::int32_t>(_number)));
    Run("COMMIT");
  } catch (...) {
    // Some failures have already rolled back. Then this statement fails, which doesn't matter.
    sqlite3_exec(Connection(_connection.get()), "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
}

}  // namespace engine
