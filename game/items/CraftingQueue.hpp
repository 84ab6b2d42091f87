// Crafts with what the player has in belt and backpack. Nothing in the game uses it at present.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Containers.hpp"

namespace game::items {

class CraftingQueue {
 public:
  /// Whether tools, ingredients and room are there for so many.
  bool Check(const Recipe& recipe, int amount) const;
  /// Makes one. Ask `Check` before.
  void Apply(const Recipe& recipe);

 private:
  StackContainer& _container = engine::Bound();
  ContainersProxy& _containersProxy = engine::Bound();
};

}  // namespace game::items
