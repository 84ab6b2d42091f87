#include "server/Tables.hpp"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Checksum.hpp"
#include "engine/base/Log.hpp"

namespace server {
namespace {

using engine::Database;
using engine::Query;

constexpr char kSchema[] =
    "CREATE TABLE IF NOT EXISTS clock(number INTEGER PRIMARY KEY, told INTEGER, machine INTEGER);"
    "CREATE TABLE IF NOT EXISTS players(id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT, password TEXT, "
    "score INTEGER);"
    // `first` is the score at the start and `last` the highest since. Both are NULL until a score comes.
    "CREATE TABLE IF NOT EXISTS entries(tournament INTEGER, player INTEGER, start INTEGER, end INTEGER, "
    "first INTEGER, last INTEGER, PRIMARY KEY(tournament, player));"
    // A replaced save gets a new number, so that the numbers tell the order of the uploads.
    "CREATE TABLE IF NOT EXISTS saves(number INTEGER PRIMARY KEY, amid TEXT UNIQUE, fbid TEXT, plid TEXT, "
    "time INTEGER, data TEXT, flags INTEGER, version TEXT, level INTEGER, coins INTEGER, platform TEXT);"
    "SELECT tournament, player, start, end, first, last FROM entries LIMIT 0";

struct Table {
  std::string Name, All;  // `All` is what the checksum of a row is made of
};
const Table kTables[] = {
    {"clock", "quote(number) || quote(told) || quote(machine)"},
    {"players", "quote(id) || quote(name) || quote(password) || quote(score)"},
    {"saves",
     "quote(number) || quote(amid) || quote(fbid) || quote(plid) || quote(time) || quote(data) || "
     "quote(flags) || quote(version) || quote(level) || quote(coins) || quote(platform)"}};

std::string Schema() {
  std::string schema = kSchema;
  for (const Table& table : kTables) schema += ";SELECT " + table.All + " FROM " + table.Name + " LIMIT 0";
  return schema;
}

void WriteSum(Database& database, const Table& table, std::int64_t row) {
  Query all = database.Prepare("SELECT " + table.All + " FROM " + table.Name + " WHERE rowid = ?");
  const std::string sum = all.Bind(row).Next() ? engine::Checksum(all.Text(0)) : "";
  database.Prepare("UPDATE " + table.Name + " SET sum = ? WHERE rowid = ?").Run(sum, row);
}

std::vector<std::int64_t> RowsOf(Database& database, const Table& table) {
  std::vector<std::int64_t> numbers;
  Query rows = database.Prepare("SELECT rowid FROM " + table.Name);
  while (rows.Next()) numbers.push_back(rows.Number(0));
  return numbers;
}

/// Adds checksums to a table that has none, as in an older file. Its rows count as right.
void AddSums(Database& database, const Table& table) {
  Query sums = database.Prepare("SELECT 1 FROM pragma_table_info(?) WHERE name = 'sum'");
  if (sums.Bind(table.Name).Next()) return;
  database.InTransaction([&] {
    database.Run("ALTER TABLE " + table.Name + " ADD COLUMN sum TEXT");
    for (const std::int64_t row : RowsOf(database, table)) WriteSum(database, table, row);
  });
}

bool HasItsSum(Database& database, const Table& table, std::int64_t row) {
  Query all = database.Prepare("SELECT sum, " + table.All + " FROM " + table.Name + " WHERE rowid = ?");
  return all.Bind(row).Next() && all.Text(0) == engine::Checksum(all.Text(1));
}

void ForgetDamaged(Database& database, const Table& table) {
  for (const std::int64_t row : RowsOf(database, table)) {
    if (HasItsSum(database, table, row)) continue;
    engine::LogError("a row of \"" + table.Name +
                     "\" in the local server has changed by itself; it is forgotten");
    database.Prepare("DELETE FROM " + table.Name + " WHERE rowid = ?").Run(row);
  }
}

void ForgetDamaged(Database& database) {
  for (const Table& table : kTables) {
    AddSums(database, table);
    ForgetDamaged(database, table);
  }
}

/// Raises a DamageError for an index that doesn't fit its table, since that would refuse every change.
bool HasWholeIndexes(Database& database) {
  Query check = database.Prepare("PRAGMA integrity_check(1)");
  if (check.Next() && check.Text(0) != "ok") throw engine::DamageError(check.Text(0));
  return true;
}

}  // namespace

Database OpenTables(const engine::Path& file) {
  try {
    Database database(file, Schema(), HasWholeIndexes);
    ForgetDamaged(database);
    if (!database.DamagedFile().empty())
      database.Run("DELETE FROM players");  // the copy may have an old player
    return database;
  } catch (const std::runtime_error& error) {
    if (file.empty()) throw;
    engine::LogException("the local server keeps its data in memory", error);
    return OpenTables({});
  }
}

void WriteRow(Database& database, const char* table, const std::function<std::int64_t()>& change) {
  const Table& summed = *std::ranges::find(kTables, table, &Table::Name);
  database.InTransaction([&] { WriteSum(database, summed, change()); });
}

}  // namespace server
