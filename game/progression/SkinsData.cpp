#include "game/progression/SkinsData.hpp"

#include "game/ui/SkinColor.hpp"

namespace game::progression {
const std::vector<SkinValue>* SkinsData::GetSkinsForBuilding(const std::string& buildingUid) const {
  for (const BuildingSkinsValue& building : _res)
    if (building.BuildingUid == buildingUid) return &building.Values;
  return nullptr;
}

std::vector<ui::SpriteColor> SkinsData::GetSkinsIconUI(const std::string& buildingUid,
                                                       const std::string& icon) const {
  const std::vector<SkinValue>* const skins = GetSkinsForBuilding(buildingUid);
  if (!skins) return {};
  std::vector<ui::SpriteColor> icons{{ui::UISupport::GetSprite(icon), {1, 1, 1, 1}}};
  for (const SkinValue& skin : *skins)
    icons.push_back({icons.front().Sprite, ui::PaintOf(skin.Color).value_or(icons.front().Color)});
  return icons;
}

TypeSkin SkinsData::GetSkinType(const std::string& skin) const {
  for (const BuildingSkinsValue& building : _res)
    for (const SkinValue& value : building.Values)
      if (engine::NameOf(value.Color) == skin) return value.Type;
  return TypeSkin::None;
}

std::vector<std::string> SkinsData::GetSkinsIcon(const std::string& buildingUid) const {
  std::vector<std::string> icons;
  if (const std::vector<SkinValue>* const skins = GetSkinsForBuilding(buildingUid))
    for (const SkinValue& skin : *skins) icons.push_back(skin.Icon);
  return icons;
}

}  // namespace game::progression
