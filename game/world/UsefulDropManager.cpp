#include "game/world/UsefulDropManager.hpp"

namespace game::world {

std::vector<items::ItemForAdd> UsefulDropManager::GetIfNeededUsefulItems() {
  std::vector<items::ItemForAdd> items;
  const auto recipes = _items.GetRecipesByTab("Production");
  const auto next = std::ranges::find_if(
      recipes, [this](const items::Recipe* recipe) { return !_dove.IsBuild(recipe->Result.Thing.Uid); });
  if (next == recipes.end() || _backpacks.GetLargeBackpack()->IsEnoughResourcesForRecipe(**next))
    return items;
  for (const core::Ingredient& ingredient : (*next)->Ingredients)
    items.push_back({ingredient.Thing.Uid, ingredient.Amount});
  return items;
}

}  // namespace game::world
