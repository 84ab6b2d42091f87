#include "game/items/CraftingQueue.hpp"

#include <algorithm>

namespace game::items {

bool CraftingQueue::Check(const Recipe& recipe, int amount) const {
  const auto isThere = [this](const core::ThingType& tool) { return _container.Contains(tool); };
  if (!recipe.Tools.empty() && std::none_of(recipe.Tools.begin(), recipe.Tools.end(), isThere)) return false;
  return _container.IsEnoughResourcesForRecipe(recipe, amount) &&
         _container.IsEnoughSpace(recipe.Result.Thing, recipe.Result.Amount * amount);
}

void CraftingQueue::Apply(const Recipe& recipe) {
  _containersProxy.RemoveItems(recipe.Ingredients, _container, "1");
  _container.Put(recipe.Result.Thing, recipe.Result.Amount);
}

}  // namespace game::items
