#include "game/save/GameData.hpp"

#include "game/core/D.hpp"

namespace game::save {

using core::D;

IGameData& DictionaryGameData::Add(const std::string& key, const std::string& value) {
  _data[key] = value;
  return *this;
}

std::optional<std::string> DictionaryGameData::Get(const std::string& key) const {
  D::Log("[Poldra] DictionaryGameData Try Get key =", key);
  const auto entry = _data.find(key);
  if (entry == _data.end()) return std::nullopt;
  D::Log("[Poldra] DictionaryGameData Get SUCCESS value =", entry->second);
  return entry->second;
}

std::string DictionaryGameData::GetJson() {
  SaveDataList list;
  for (const auto& [key, value] : _data) list.List.push_back({key, value});
  return engine::ToText(list);
}

void DictionaryGameData::Clear() {
  D::Log("[Poldra] DictionaryGameData Clear");
  _data.clear();
}

void DictionaryGameData::Delete(const std::string& key) {
  const bool result = _data.erase(key);
  D::LogFormat("[Poldra] DictionaryGameData Delete key = {0} result = {1}", key, result);
}

std::string DictionaryPartialGameData::GetJson() {
  const std::string json = DictionaryGameData::GetJson();
  Clear();
  return json;
}

}  // namespace game::save
