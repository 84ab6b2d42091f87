#include "game/hud/HudBeltManager.hpp"

namespace game::hud {

const player::WeaponModel* HudBeltManager::PressCellWeapon() const {
  const items::Cell* const cell = _belt.Selected();
  const items::Item* const item = cell ? cell->Thing() : nullptr;
  return item && item->Kind == items::ThingClass::Weapon ? _weapons.Get(item->GetUid()) : nullptr;
}

int HudBeltManager::GetHookIndex() const {
  for (int index = 0; index < _belt.Length(); ++index)
    for (const char* const hook : {"Hook", "ChristmasHook", "MetalHook"})
      if (_belt.Cells()[index]->Contains(hook)) return index;
  return -1;
}

}  // namespace game::hud
