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
/// The file is no database, or a broken one.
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

  // Of the current row, by column from 0.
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
  /// Opens or makes a file, which nobody else can use meanwhile; without a name it lives in memory. A damaged
  /// file is put aside under a dated name, with a line in the log. The copy that was made of it when it was
  /// last opened whole takes its place, or a new one begins. One that is gone counts as damaged while it has
  /// a copy. The log of another file that was left beside it stays out of it. Raises a Hindrance when the
  /// file is write-protected. `schema` makes its tables, and fails for a file of another program. While
  /// `isWhole` says no to what the tables hold, the copy stays that of an earlier time. It can raise a
  /// DamageError itself.
  explicit Database(const Path& file = {}, const std::string& schema = "",
                    const std::function<bool(Database&)>& isWhole = nullptr);
  /// Where the damaged file lies now; empty when it was whole.
  const Path& PutAside() const { return _aside; }

  void Run(const std::string& sql);  // several statements, without values
  Query Prepare(std::string_view sql);
  /// Everything that `changes` does reaches the file, or nothing when it throws. What the disk has refused is
  /// done once more.
  void AtOnce(const std::function<void()>& changes);
  /// A commit outlives the game that is killed. After this, all of them outlive a power cut as well; it takes
  /// as long as the disk does. False when the disk refuses.
  bool Settle();
  /// Renews the copy that a damaged file is replaced by, with all that was committed. Only for what is whole.
  /// False when the disk refuses; then it stays as it was.
  bool KeepCopy();
  /// Makes the tables of the copy readable as "copy.NAME" while `read` runs. Does nothing without a copy.
  void ReadCopy(const std::function<void()>& read);
  /// While the disk takes in what was committed; whoever writes meanwhile waits.
  bool IsBusy() const;

 private:
  void Connect(const Path& file);
  void Open(const Path& file, const std::string& schema);
  void LeaveLogOfAnother(const Path& file);
  void ChooseNumber();
  void TakeCopy(const Path& file, const std::string& why);
  void OpenAgain(const Path& file, const std::string& schema);
  void Commit(const std::function<void()>& changes);

  Path _file, _aside;
  std::uint32_t _number = 0;
  std::unique_ptr<void, void (*)(void*)> _connection;
  std::unique_ptr<std::future<void>> _moving = std::make_unique<std::future<void>>();  // ends before that
};

}  // namespace engine
