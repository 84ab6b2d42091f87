// Many small values of one kind that are stored together: counters, flags, times.
#pragma once

#include <map>
#include <string>

#include "engine/base/Fields.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/core/DataService.hpp"

namespace game::core {

/// A map that is stored as two lists, `_keys` and `_values`, which pair up by index.
template <class T>
struct SerializableDictionary : std::map<std::string, T> {
 private:
  struct Lists {
    std::vector<std::string> _keys;
    std::vector<T> _values;
    FIELDS(Lists, _keys, _values)
  };

  friend void WriteValue(engine::JsonWriter& writer, SerializableDictionary& dictionary) {
    writer.Open('{');
    writer.Key("_keys");
    writer.Open('[');
    for (const auto& [key, value] : dictionary) writer.Put(key);
    writer.Close();
    writer.Key("_values");
    writer.Open('[');
    for (auto& [key, value] : dictionary) writer.Value(value);
    writer.Close();
    writer.Close();
  }

  /// Lists that don't pair up are refused as a whole.
  friend void ReadValue(engine::JsonReader& reader, SerializableDictionary& dictionary) {
    Lists lists;
    reader.Value(lists);
    dictionary.clear();
    if (lists._keys.size() != lists._values.size()) {
      engine::LogError(engine::Format(
          "there are {0} keys and {1} values after deserialization. Make sure that both key and value types "
          "are serializable.",
          lists._keys.size(), lists._values.size()));
      return reader.Complain("a value for each key");
    }
    for (size_t index = 0; index < lists._keys.size(); ++index)
      dictionary.insert_or_assign(lists._keys[index], lists._values[index]);
  }
};

template <class T>
class Storage {
 public:
  using Combine = T (*)(const T& held, const T& added);

  /// Begins empty; `Load` reads what was stored under `key`.
  Storage(std::string key, IDataService& db, Combine add) : _key(std::move(key)), _db(db), _add(add) {}

  void Add(const std::string& key, const T& entry) {
    const auto [place, isNew] = _entries.try_emplace(key, entry);
    if (!isNew) place->second = _add(place->second, entry);
  }
  void Set(const std::string& key, const T& entry) { _entries.insert_or_assign(key, entry); }
  bool Remove(const std::string& key) { return _entries.erase(key); }

  bool ContainsKey(const std::string& key) const { return _entries.contains(key); }
  /// 0 or an empty record for an unknown key.
  T Get(const std::string& key) const {
    const auto entry = _entries.find(key);
    return entry == _entries.end() ? T{} : entry->second;
  }
  /// Writes all keys into the log.
  void DrawAllKeys() const {
    for (const auto& [key, value] : _entries) engine::LogInfo("[Storage] Key: " + key);
  }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  void Save() {
    _db.SetObject(_key, _entries);
    _db.Save(false);
  }
  void Load() { _entries = _db.GetObject(_key, SerializableDictionary<T>()); }
  void Clear() { _entries.clear(); }  // what is stored stays
  void Delete() {
    Clear();
    _db.Delete(_key);
  }

 private:
  SerializableDictionary<T> _entries;
  std::string _key;
  IDataService& _db;
  Combine _add;
};

}  // namespace game::core
