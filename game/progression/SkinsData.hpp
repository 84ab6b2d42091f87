// The colours that buildings can have, and what they cost.
#pragma once

#include <string>
#include <vector>

#include "game/core/RecordNames.hpp"
#include "game/ui/Sprites.hpp"

namespace game::progression {

enum class TypeSkin { None, Color };
NAMES(TypeSkin, None, Color)

struct SkinValue {
  TypeSkin Type = TypeSkin::None;
  ui::ColorType Color = ui::ColorType::Blue;  // its name is the skin's id
  std::string Icon;
  int Cost = 0;  // in the premium currency
  FIELDS(SkinValue, Type, Color, Icon, Cost)
};

struct BuildingSkinsValue {
  BuildingSkinsValue() = default;
  explicit BuildingSkinsValue(std::string buildingUid) : BuildingUid(std::move(buildingUid)) {}

  core::ItemName BuildingUid;
  std::vector<SkinValue> Values;
  FIELDS(BuildingSkinsValue, BuildingUid, Values)
};

class SkinsData {
 public:
  const std::vector<SkinValue>* GetSkinsForBuilding(const std::string& buildingUid) const;
  bool IsBuildingWithSkin(const std::string& buildingUid) const { return GetSkinsForBuilding(buildingUid); }
  /// The type of the first skin with this name, whatever building has it.
  TypeSkin GetSkinType(const std::string& skin) const;
  /// For menus: the building's own icon, then the icon in each colour. Empty for a building without skins.
  std::vector<ui::SpriteColor> GetSkinsIconUI(const std::string& buildingUid, const std::string& icon) const;
  /// The skins' own icons.
  std::vector<std::string> GetSkinsIcon(const std::string& buildingUid) const;
  const std::vector<BuildingSkinsValue>& GetAll() const { return _res; }

 private:
  std::vector<BuildingSkinsValue> _res;
  FIELDS(SkinsData, _res)
};

}  // namespace game::progression
