// The belt on the play screen.
#pragma once

#include "engine/container/Container.hpp"
#include "game/items/Storage.hpp"
#include "game/player/WeaponModels.hpp"

namespace game::hud {

class HudBeltManager {
 public:
  HudBeltManager(engine::Named<items::IStorage, "belt"> belt, const player::WeaponModels& weapons)
      : _belt(*belt), _weapons(weapons) {}

  /// The weapon in the selected cell; none for bows, firearms and tools.
  const player::WeaponModel* PressCellWeapon() const;
  /// The first cell with a hook, or -1.
  int GetHookIndex() const;

 private:
  items::IStorage& _belt;
  const player::WeaponModels& _weapons;
};

}  // namespace game::hud
