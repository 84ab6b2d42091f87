#include "game/shop/ItemsPurchaseManager.hpp"

namespace game::shop {

void ItemsPurchaseManager::OnTryRemove(const IngredientData& data) {
  const auto missing = Missing(data.Ingredients);
  if (!missing.empty()) {
    // Strangers leave no time for shopping.
    if (_position->Value() != map::PositionType::EnemyAnchor) OpenWindowItemPurchase(data, missing);
  } else if (data.OnEnough) {
    data.OnEnough();
  }
}

std::vector<items::Ingredient> ItemsPurchaseManager::Missing(
    const std::vector<items::Ingredient>& ingredients) {
  const auto backpack = _backpacks.GetLargeBackpack();
  std::vector<items::Ingredient> missing;
  for (items::Ingredient ingredient : ingredients) {
    ingredient.Amount -= backpack->Count(ingredient.Thing);
    if (ingredient.Amount > 0) missing.push_back(ingredient);
  }
  return missing;
}

void ItemsPurchaseManager::OpenWindowItemPurchase(const IngredientData& /*data*/,
                                                  const std::vector<items::Ingredient>& /*missing*/) {
  engine::NotBuilt("offers of missing things");
}

}  // namespace game::shop
