// Crafts with what the player has in belt and backpack.
#pragma once

#include "game/items/Containers.hpp"

namespace game::items {

class CraftingQueue {
 public:
  CraftingQueue(StackContainer& beltAndBackpack, ContainersProxy& containersProxy)
      : _container(beltAndBackpack), _containersProxy(containersProxy) {}

  /// Whether tools, ingredients and room are there for so many.
  bool Check(const Recipe& recipe, int amount) const;
  /// Makes one. Ask `Check` before.
  void Apply(const Recipe& recipe);

 private:
  StackContainer& _container;
  ContainersProxy& _containersProxy;
};

}  // namespace game::items
