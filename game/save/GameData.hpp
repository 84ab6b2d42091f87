// A copy in memory of the stored game, from which uploads are made.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::save {

struct SaveData {
  std::string Key, Value;
  FIELDS(SaveData, Key, Value)
};

/// What an upload carries.
struct SaveDataList {
  std::vector<SaveData> List;
  FIELDS(SaveDataList, List)
};

struct IGameData {
  /// A copy that is cheap to make and that other threads may read.
  using Copy = std::vector<std::shared_ptr<const SaveData>>;

  virtual ~IGameData() = default;
  virtual IGameData& Add(const std::string& key, const std::string& value) = 0;
  virtual std::optional<std::string> Get(const std::string& key) const = 0;
  virtual Copy GetCopy() const = 0;
  /// A `SaveDataList` as JSON.
  virtual std::string GetJson() = 0;
  static std::string ToJson(const Copy& copy);
  virtual void Clear() = 0;
  virtual void Delete(const std::string& key) = 0;
};

/// Keeps nothing. Nothing in the game uses it at present.
struct MockGameData : IGameData {
  IGameData& Add(const std::string&, const std::string&) override { return *this; }
  std::optional<std::string> Get(const std::string&) const override { return ""; }
  Copy GetCopy() const override { return {}; }
  std::string GetJson() override { return ""; }
  void Clear() override {}
  void Delete(const std::string&) override {}
};

class DictionaryGameData : public IGameData {
 public:
  static DictionaryGameData Empty() { return {}; }

  IGameData& Add(const std::string& key, const std::string& value) override;
  std::optional<std::string> Get(const std::string& key) const override;
  Copy GetCopy() const override;
  std::string GetJson() override { return ToJson(GetCopy()); }
  void Clear() override;
  void Delete(const std::string& key) override;

 private:
  std::map<std::string, std::shared_ptr<const SaveData>> _data;
};

/// `GetJson` returns only what was added since the last call. Nothing in the game uses it at present.
class DictionaryPartialGameData : public DictionaryGameData {
 public:
  std::string GetJson() override;
};

}  // namespace game::save
