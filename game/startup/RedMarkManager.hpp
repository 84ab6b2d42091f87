#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/Containers.hpp"

namespace game::startup {

/// What a red mark on a recipe depends on. Nothing in the game uses this class at present.
class RedMarkManager {
 public:
  bool IsRedMarkerVisible() const { return false; }
  bool IsBuilded(const items::Recipe& recipe) const {
    return _dove.IsItemInNormalModeBuilded(recipe.Result.Thing.Uid);
  }
  bool IsSingle(const items::Recipe& recipe) const { return _items.Get(recipe.Result.Thing.Uid).Single; }
  bool IsEnoughResources(const items::Recipe& recipe) const {
    return _container.IsEnoughResourcesForRecipe(recipe);
  }

 private:
  const items::StackContainer& _container = engine::Bound();
  const items::Items& _items = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
};

}  // namespace game::startup
