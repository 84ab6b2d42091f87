#include "engine/storage/SettingsStore.hpp"

#include <chrono>
#include <map>
#include <set>
#include <unordered_map>
#include <variant>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/storage/Database.hpp"

namespace engine {
namespace {

using Place = std::int64_t;  // settings count up in the order in which they were first set
using Value = std::variant<std::string, std::int64_t>;

struct Setting {
  std::string key;
  Value value;
};

/// Such as "2024-05-31_17-04-09".
std::string DateNow() {
  using namespace std::chrono;
  using Tick = duration<clock::Ticks, std::ratio<1, clock::kTicksPerSecond>>;
  const auto now = sys_days(year(1) / 1 / 1) + floor<seconds>(Tick(clock::Local()));
  const auto today = floor<days>(now);
  const year_month_day date(today);
  const hh_mm_ss time(now - today);
  return Format("{0}-{1:D2}-{2:D2}_{3:D2}-{4:D2}-{5:D2}", int(date.year()), unsigned(date.month()),
                unsigned(date.day()), time.hours().count(), time.minutes().count(), time.seconds().count());
}

/// The log of commits that haven't reached the main file goes with it, so that nothing of it is lost.
void PutAside(const Path& file, const std::string& why) {
  Path aside = file;
  aside += "." + DateNow();
  while (files::Exists(aside)) aside += "_";
  std::filesystem::rename(file, aside);
  if (const Path log = file.string() + "-wal"; files::Exists(log))
    std::filesystem::rename(log, aside.string() + "-wal");
  LogError("the settings are damaged (" + why + ") and begin anew; the old ones are kept in " +
           aside.string());
}

Database OpenTable(const Path& file) {
  Database database(file);
  database.Run("CREATE TABLE IF NOT EXISTS settings(place INTEGER PRIMARY KEY, key TEXT, value)");
  return database;
}

}  // namespace

struct SettingsStore::Data {
  explicit Data(const Path& file);

  const Setting* Find(std::string_view key) const {
    const auto place = places.find(key);
    return place == places.end() ? nullptr : &settings.at(place->second);
  }
  void Set(std::string_view key, Value value);

  Database database;
  Query write, erase;
  std::map<Place, Setting> settings;
  std::unordered_map<std::string_view, Place> places;  // the keys' texts lie in `settings`
  std::set<Place> changed;                             // since the last commit, deleted ones too
  Place last = 0;
};

SettingsStore::Data::Data(const Path& file)
    : database(OpenTable(file)),
      write(database.Prepare("INSERT OR REPLACE INTO settings VALUES(?, ?, ?)")),
      erase(database.Prepare("DELETE FROM settings WHERE place = ?")) {
  Query check = database.Prepare("PRAGMA quick_check(1)");
  if (check.Next() && check.Text(0) != "ok") {
    DatabaseError error("its pages don't fit together");
    error.damaged = true;
    throw error;
  }
  Query all = database.Prepare("SELECT place, key, value FROM settings ORDER BY place");
  while (all.Next()) {
    last = all.Number(0);
    const Setting& setting =
        settings[last] = {all.Text(1), all.IsText(2) ? Value(all.Text(2)) : Value(all.Number(2))};
    places.emplace(setting.key, last);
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

SettingsStore::SettingsStore(const Path& file) {
  if (file.has_parent_path()) files::MakeFolder(file.parent_path());
  try {
    _data = std::make_unique<Data>(file);
  } catch (const DatabaseError& error) {
    if (!error.damaged) throw;
    PutAside(file, error.what());
    _data = std::make_unique<Data>(file);
  }
}

SettingsStore::~SettingsStore() { Commit(); }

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

void SettingsStore::DeleteAll() {
  for (const auto& [place, setting] : _data->settings) _data->changed.insert(place);
  _data->places.clear();
  _data->settings.clear();
}

std::vector<std::string> SettingsStore::Keys() const {
  std::vector<std::string> keys;
  keys.reserve(_data->settings.size());
  for (const auto& [place, setting] : _data->settings) keys.push_back(setting.key);
  return keys;
}

bool SettingsStore::Commit() {
  Data& data = *_data;
  if (data.changed.empty()) return true;
  try {
    data.database.AtOnce([&] {
      for (const Place place : data.changed) {
        const auto setting = data.settings.find(place);
        if (setting == data.settings.end())
          data.erase.Run(place);
        else
          std::visit([&](const auto& value) { data.write.Run(place, setting->second.key, value); },
                     setting->second.value);
      }
    });
  } catch (const DatabaseError& error) {
    LogError("the settings could not be saved: " + std::string(error.what()));
    return false;
  }
  data.changed.clear();
  return true;
}

}  // namespace engine
