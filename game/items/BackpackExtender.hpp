// Gives the player's pockets their next size.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/ExtendableBackpackSettings.hpp"

namespace game::items {

class BackpackExtender {
 public:
  /// Does nothing once the pockets have their largest size.
  void Extend() {
    const int size = _settings.GetModel("Backpack").NextSize(_containersFactory.Backpack()->Length());
    if (size > 0) _containersFactory.ResizeBackpack(size);
  }

 private:
  ContainersFactory& _containersFactory = engine::Bound();
  const ExtendableBackpackSettings& _settings = engine::Bound();
};

}  // namespace game::items
