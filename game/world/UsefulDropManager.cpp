#include "game/world/UsefulDropManager.hpp"

namespace game::world {

std::string UsefulDropManager::BuildingForBuild() const {
  for (const items::Recipe* const recipe : _items.GetRecipesByTab("Production"))
    if (!_dove.IsBuild(recipe->Result.Thing.Uid)) return recipe->Result.Thing.Uid;
  return "";
}

std::vector<items::ItemForAdd> UsefulDropManager::GetIfNeededUsefulItems() {
  std::vector<items::ItemForAdd> items;
  const items::Recipe* const next = _items.GetRecipeWithResultItem(BuildingForBuild());
  if (!next || PlayerAlreadyHasAllThings(*next)) return items;
  for (const core::Ingredient& ingredient : next->Ingredients)
    items.push_back({ingredient.Thing.Uid, ingredient.Amount});
  return items;
}

}  // namespace game::world
