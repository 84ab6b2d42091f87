#include "engine/storage/SettingsStore.hpp"

#include <map>
#include <set>
#include <unordered_map>
#include <variant>

#include "engine/base/Log.hpp"
#include "engine/storage/Database.hpp"

namespace engine {
namespace {

using Place = std::int64_t;  // index of a setting, in the order in which they were first set
using Value = std::variant<std::string, std::int64_t>;

struct Setting {
  std::string key;
  Value value;
};

constexpr char kTable[] =
    "CREATE TABLE IF NOT EXISTS settings(place INTEGER PRIMARY KEY, key TEXT, value);"
    "SELECT place, key, value FROM settings LIMIT 0";

/// The checksum of one setting. The file keeps the sum of all these, by which settings that were damaged on
/// the disk are noticed.
std::uint32_t SumOf(std::string_view key, const Value& value) {
  std::uint32_t sum = 2166136261;
  const auto add = [&sum](std::string_view text) {
    for (const char letter : text) sum = (sum ^ static_cast<unsigned char>(letter)) * 16777619;
  };
  add(key);
  const auto* const text = std::get_if<std::string>(&value);
  add(text ? *text : "#" + std::to_string(std::get<std::int64_t>(value)));
  return sum;
}

Value ValueIn(const Query& row, int column) {
  return row.IsText(column) ? Value(row.Text(column)) : Value(row.Number(column));
}

/// Whether the settings fit the sum in the file. Always true for the file of an older game, which has none.
bool HasItsSum(Database& database) {
  Query told = database.Prepare("PRAGMA user_version");
  const auto sum = told.Next() ? static_cast<std::uint32_t>(told.Number(0)) : 0;
  std::uint32_t found = 0;
  Query all = database.Prepare("SELECT key, value FROM settings");
  while (all.Next()) found += SumOf(all.Text(0), ValueIn(all, 1));
  return sum == 0 || sum == found;
}

bool AreTextsWhole(Database& database, SettingsStore::IsWhole isWhole) {
  Query texts = database.Prepare("SELECT key, value FROM settings WHERE typeof(value) = 'text'");
  while (isWhole && texts.Next())
    if (!isWhole(texts.Text(0), texts.Text(1))) return false;
  return true;
}

bool AreWhole(Database& database, SettingsStore::IsWhole isWhole) {
  if (!AreTextsWhole(database, isWhole)) return false;
  if (HasItsSum(database)) return true;
  bool hasBackup = false;
  database.ReadBackup([&] { hasBackup = database.Prepare("SELECT 1 FROM backup.settings").Next(); });
  if (hasBackup) throw DamageError("something in it has changed by itself");
  LogError("something has changed by itself in the settings, and there is no copy of them");
  return true;
}

}  // namespace

struct SettingsStore::Data {
  Data(const Path& file, IsWhole isWhole);

  const Setting* Find(std::string_view key) const {
    const auto place = places.find(key);
    return place == places.end() ? nullptr : &settings.at(place->second);
  }
  void Set(std::string_view key, Value value);
  void Write(Place place);

  const IsWhole isWhole;
  Database database;
  Query write, erase;
  std::map<Place, Setting> settings;
  std::unordered_map<std::string_view, Place> places;  // the keys' texts lie in `settings`
  std::set<Place> changed;                             // since the last commit, deleted ones too
  Place last = 0;
  std::unordered_map<Place, std::uint32_t> sums;
  std::uint32_t sum = 0;  // of all `sums`
};

SettingsStore::Data::Data(const Path& file, IsWhole isWhole)
    : isWhole(isWhole),
      database(file, kTable, [=](Database& read) { return AreWhole(read, isWhole); }),
      // Unlike a replacement, an update doesn't write pages again in which nothing changes.
      write(database.Prepare("INSERT INTO settings(place, key, value) VALUES(?, ?, ?) "
                             "ON CONFLICT(place) DO UPDATE SET value = excluded.value")),
      erase(database.Prepare("DELETE FROM settings WHERE place = ?")) {
  Query all = database.Prepare("SELECT place, key, value FROM settings ORDER BY place");
  while (all.Next()) {
    last = all.Number(0);
    const Setting& setting = settings[last] = {all.Text(1), ValueIn(all, 2)};
    places.emplace(setting.key, last);
    sum += sums[last] = SumOf(setting.key, setting.value);
  }
}

void SettingsStore::Data::Set(std::string_view key, Value value) {
  auto place = places.find(key);
  if (place == places.end()) {
    const Setting& setting = settings[++last] = {std::string(key), std::move(value)};
    places.emplace(setting.key, last);
    changed.insert(last);
  } else if (Setting& setting = settings[place->second]; setting.value != value) {
    setting.value = std::move(value);
    changed.insert(place->second);
  }
}

void SettingsStore::Data::Write(Place place) {
  const auto setting = settings.find(place);
  const bool isThere = setting != settings.end();
  std::uint32_t& old = sums[place];
  sum -= old;
  sum += old = isThere ? SumOf(setting->second.key, setting->second.value) : 0;
  if (!isThere) return erase.Run(place);
  std::visit([&](const auto& value) { write.Run(place, setting->second.key, value); }, setting->second.value);
}

SettingsStore::SettingsStore(const Path& file, IsWhole isWhole)
    : _data(std::make_unique<Data>(file, isWhole)) {}

SettingsStore::~SettingsStore() { Commit(); }

const Path& SettingsStore::DamagedFile() const { return _data->database.DamagedFile(); }

bool SettingsStore::Has(std::string_view key) const { return _data->Find(key); }

std::string SettingsStore::GetText(std::string_view key, std::string_view missing) const {
  const Setting* setting = _data->Find(key);
  const auto* text = setting ? std::get_if<std::string>(&setting->value) : nullptr;
  return text ? *text : std::string(missing);
}

std::int64_t SettingsStore::GetNumber(std::string_view key, std::int64_t missing) const {
  const Setting* setting = _data->Find(key);
  const auto* number = setting ? std::get_if<std::int64_t>(&setting->value) : nullptr;
  return number ? *number : missing;
}

std::string SettingsStore::GetBackup(std::string_view key) const {
  std::string text;
  _data->database.ReadBackup([&] {
    Query query = _data->database.Prepare("SELECT value FROM backup.settings WHERE key = ?");
    if (query.Bind(key).Next()) text = query.Text(0);
  });
  return text;
}

void SettingsStore::SetText(std::string_view key, std::string_view value) {
  _data->Set(key, std::string(value));
}
void SettingsStore::SetNumber(std::string_view key, std::int64_t value) { _data->Set(key, value); }

void SettingsStore::Delete(std::string_view key) {
  const auto found = _data->places.find(key);
  if (found == _data->places.end()) return;
  const Place place = found->second;
  _data->places.erase(found);
  _data->settings.erase(place);
  _data->changed.insert(place);
}

std::vector<std::string> SettingsStore::Keys() const {
  std::vector<std::string> keys;
  keys.reserve(_data->settings.size());
  for (const auto& [place, setting] : _data->settings) keys.push_back(setting.key);
  return keys;
}

bool SettingsStore::FlushToDisk() { return _data->database.FlushToDisk(); }

bool SettingsStore::RenewBackup() {
  Database& database = _data->database;
  return AreTextsWhole(database, _data->isWhole) && HasItsSum(database) && database.RenewBackup();
}

bool SettingsStore::IsBusy() const { return _data->database.IsBusy(); }

bool SettingsStore::Commit() {
  Committing.Fire();
  if (!Write()) return false;
  Committed.Fire();
  return true;
}

bool SettingsStore::Write() {
  Data& data = *_data;
  if (data.changed.empty()) return true;
  try {
    data.database.InTransaction([&] {
      for (const Place place : data.changed) data.Write(place);
      data.database.Run("PRAGMA user_version = " + std::to_string(static_cast<std::int32_t>(data.sum)));
    });
  } catch (const DatabaseError& error) {
    LogError("the settings could not be saved: " + std::string(error.what()));
    Refused.Fire();
    return false;
  }
  data.changed.clear();
  return true;
}

}  // namespace engine
