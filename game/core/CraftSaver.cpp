#include "game/core/CraftSaver.hpp"

#include <algorithm>

#include "game/core/SettingsPrefs.hpp"

namespace game::core {

CraftSaver::CraftSaver() : _saveKey(SettingsPrefs::GetKey("CraftSaver")) {
  _items = _dataService.GetList<ItemForSave>(_saveKey).value_or(std::vector<ItemForSave>());
}

void CraftSaver::Add(const std::string& uid) {
  if (IsContain(uid)) return;
  _items.push_back({uid});
  _dataService.SetList(_saveKey, _items);
  _dataService.Save(false);
}

bool CraftSaver::IsContain(const std::string& uid) const {
  return std::any_of(_items.begin(), _items.end(), [&](const ItemForSave& item) { return item.Uid == uid; });
}

}  // namespace game::core
