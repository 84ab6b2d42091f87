#include "game/progression/SkinsSelector.hpp"

#include <algorithm>

namespace game::progression {
namespace {

constexpr const char* kSelectedKey = "skins.select.save";

}  // namespace

SkinsSelectManager::SkinsSelectManager() : _selected(_dataService.GetObject(kSelectedKey, SkinsSelect())) {}

auto SkinsSelectManager::Find(const std::string& buildingUid) -> SkinsSelectValue* {
  const auto found = std::find_if(_selected.Data.begin(), _selected.Data.end(),
                                  [&](const auto& each) { return each.BuildingUid == buildingUid; });
  return found == _selected.Data.end() ? nullptr : &*found;
}

int SkinsSelectManager::GetSelectedIndex(const std::string& buildingUid) {
  const SkinsSelectValue* const selected = Find(buildingUid);
  const auto* const skins = _skinsData.GetSkinsForBuilding(buildingUid);
  return selected && skins && !skins->empty() ? selected->SkinIndex : 0;
}

std::optional<SkinValue> SkinsSelectManager::GetSelected(const std::string& buildingUid) {
  const int index = GetSelectedIndex(buildingUid);
  const std::vector<SkinValue>* const skins = _skinsData.GetSkinsForBuilding(buildingUid);
  if (index < 1 || !skins || index > static_cast<int>(skins->size())) return {};
  return (*skins)[index - 1];
}

void SkinsSelectManager::Select(const std::string& buildingUid, int indexSkin) {
  SkinsSelectValue* selected = Find(buildingUid);
  if (!selected) selected = &_selected.Data.emplace_back(SkinsSelectValue{buildingUid, 0});
  selected->SkinIndex = std::max(indexSkin, 0);
  _dataService.SetObject(kSelectedKey, _selected);
  _dataService.Save(false);
}

}  // namespace game::progression
