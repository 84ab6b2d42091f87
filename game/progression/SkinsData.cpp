#include "game/progression/SkinsData.hpp"

namespace game::progression {

const std::vector<SkinValue>* SkinsData::GetSkinsForBuilding(const std::string& buildingUid) const {
  for (const BuildingSkinsValue& building : _res)
    if (building.BuildingUid == buildingUid) return &building.Values;
  return nullptr;
}

TypeSkin SkinsData::GetSkinType(const std::string& skin) const {
  for (const BuildingSkinsValue& building : _res)
    for (const SkinValue& value : building.Values)
      if (engine::NameOf(value.Color) == skin) return value.Type;
  return TypeSkin::None;
}

}  // namespace game::progression
