// Crafts with what the player has in belt and backpack. Nothing in the game uses it at present.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Containers.hpp"

namespace game::items {

class CraftingQueue {
 public:
  /// Whether the player has a tool, the ingredients and the room to craft the recipe `amount` times.
  bool Check(const Recipe& recipe, int amount) const;
  /// Crafts the recipe once. Ask `Check` before.
  void Apply(const Recipe& recipe);

 private:
  StackContainer& _container = engine::Bound();
  ContainersProxy& _containersProxy = engine::Bound();
};

}  // namespace game::items
