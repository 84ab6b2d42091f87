// Stores the game's values, each as a text under a text key:
//   _data.SetObject("Player.Data", player);
//   if (const auto player = _data.GetObject<PlayerJson>("Player.Data")) …
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/container/Bound.hpp"

namespace engine {
class SettingsStore;
}

namespace game::core {

enum class LoadState { NONE, SUCCESS, ERROR };

/// The end of the key that keeps a copy of a value that could not be read whole.
inline constexpr const char* kUnreadable = ".unreadable";

/// An absent key reads as the default, and so does a text that can't be read as what is asked for. A key that
/// is there but empty reads as 0, false or no record.
class IDataService {
 public:
  virtual ~IDataService() = default;

  virtual bool Has(const std::string& key) const = 0;
  virtual std::string GetString(const std::string& key, const std::string& defaultValue = "") const = 0;
  /// All other setters call this one.
  virtual void SetString(const std::string& key, const std::string& value) = 0;
  virtual void Delete(const std::string& key) = 0;
  /// Writes what changed to the disk; with `upload` to the cloud as well.
  virtual void Save(bool upload) = 0;
  /// Hands the stored values to the cloud service, for its next uploads.
  virtual void Load(std::function<void(LoadState)> onLoad = nullptr) = 0;
  /// Removes all that belongs to the player's game.
  virtual void Clear() = 0;

  int GetInt(const std::string& key, int defaultValue = 0) const;
  void SetInt(const std::string& key, int value) { SetString(key, std::to_string(value)); }
  /// A text that is no number reads as 0 here, whatever the default.
  std::int64_t GetLong(const std::string& key, std::int64_t defaultValue = 0) const;
  void SetLong(const std::string& key, std::int64_t value) { SetString(key, std::to_string(value)); }
  float GetFloat(const std::string& key, float defaultValue = 0) const;
  void SetFloat(const std::string& key, float value);  // keeps seven digits
  bool GetBool(const std::string& key, bool defaultValue = false) const;
  void SetBool(const std::string& key, bool value) { SetString(key, value ? "1" : "0"); }

  /// None when the key is absent or its text is empty or unreadable. Skips single values of the wrong kind.
  template <class T>
  std::optional<T> GetObject(const std::string& key) const {
    const std::string text = GetString(key);
    return text.empty() ? std::nullopt : Read<T>(key, text);
  }
  template <class T>
  T GetObject(const std::string& key, T defaultValue) const {
    return GetObject<T>(key).value_or(std::move(defaultValue));
  }
  template <class T>
  void SetObject(const std::string& key, const T& value) {
    SetString(key, engine::ToText(value));
  }

  /// None when the key is absent, which differs from an empty list.
  template <class T>
  std::optional<std::vector<T>> GetList(const std::string& key) const {
    const auto texts = GetObject<SaveList>(key);
    if (!texts) return std::nullopt;
    std::vector<T> values;
    for (const std::string& text : texts->List)
      if (auto value = Read<T>(key, text)) values.push_back(std::move(*value));
    return values;
  }
  template <class T>
  void SetList(const std::string& key, const std::vector<T>& values) {
    SaveList texts;
    for (const T& value : values) texts.List.push_back(engine::ToText(value));
    SetObject(key, texts);
  }

 private:
  struct SaveList {
    std::vector<std::string> List;
    FIELDS(SaveList, List)
  };

  template <class T>
  T GetNumber(const std::string& key, T absent, T unreadable) const;

  /// Keeps a copy of what is stored, because the next write will lack what could not be read.
  virtual void KeepUnreadable(const std::string& key) const = 0;

  template <class T>
  std::optional<T> Read(const std::string& key, const std::string& text) const {
    engine::JsonReader reader(text);
    std::optional<T> value;
    if (reader.IsValid()) reader.Value(value.emplace());
    if (value && reader.Mistakes() == 0) return value;
    KeepUnreadable(key);
    return reader.IsRecord() ? value : std::nullopt;
  }
};

/// Keeps the values in the engine's stored settings, and on this device only.
class MockDataService : public IDataService {
 public:
  bool Has(const std::string& key) const override;
  std::string GetString(const std::string& key, const std::string& defaultValue = "") const override;
  void SetString(const std::string& key, const std::string& value) override;
  void Delete(const std::string& key) override;
  void Save(bool upload) override;
  void Load(std::function<void(LoadState)> onLoad = nullptr) override;
  void Clear() override;  // removes nothing: which keys are the game's, only the uploading service knows

 protected:
  void KeepUnreadable(const std::string& key) const override;

 private:
  engine::SettingsStore& _settings = engine::Bound();
};

}  // namespace game::core
