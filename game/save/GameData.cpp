#include "game/save/GameData.hpp"

#include "game/core/D.hpp"

namespace game::save {

using core::D;

std::string IGameData::ToJson(const Copy& copy) {
  SaveDataList list;
  for (const auto& entry : copy) list.List.push_back(*entry);
  return engine::ToText(list);
}

IGameData& DictionaryGameData::Add(const std::string& key, const std::string& value) {
  _data[key] = std::make_shared<const SaveData>(key, value);
  return *this;
}

std::optional<std::string> DictionaryGameData::Get(const std::string& key) const {
  D::Log("[Poldra] DictionaryGameData Try Get key =", key);
  const auto entry = _data.find(key);
  if (entry == _data.end()) return std::nullopt;
  D::Log("[Poldra] DictionaryGameData Get SUCCESS value =", entry->second->Value);
  return entry->second->Value;
}

IGameData::Copy DictionaryGameData::GetCopy() const {
  Copy copy;
  copy.reserve(_data.size());
  for (const auto& [key, entry] : _data) copy.push_back(entry);
  return copy;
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
