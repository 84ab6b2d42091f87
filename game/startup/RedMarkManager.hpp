#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/Containers.hpp"

namespace game::startup {

/// What a red mark on a recipe depends on.
class RedMarkManager {
 public:
  RedMarkManager(const items::StackContainer& container, const items::Items& items,
                 const construction::NewBuildProxyHelper& dove)
      : _container(container), _items(items), _dove(dove) {}

  bool IsRedMarkerVisible() const { return false; }
  bool IsBuilded(const items::Recipe& recipe) const { return _dove.IsBuild(recipe.Result.Thing.Uid); }
  bool IsSingle(const items::Recipe& recipe) const { return _items.Get(recipe.Result.Thing).Single; }
  bool IsEnoughResources(const items::Recipe& recipe) const {
    return _container.IsEnoughResourcesForRecipe(recipe);
  }

 private:
  const items::StackContainer& _container;
  const items::Items& _items;
  const construction::NewBuildProxyHelper& _dove;
};

}  // namespace game::startup
