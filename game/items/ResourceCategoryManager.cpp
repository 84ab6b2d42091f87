#include "game/items/ResourceCategoryManager.hpp"

#include <algorithm>

namespace game::items {

int ResourceCategoryManager::GetSummValue(const std::vector<core::Ingredient>& ingredients) const {
  int value = 0;
  for (const core::Ingredient& ingredient : ingredients) {
    const int cost = _items.Get(ingredient.Thing.Uid).Cost;
    if (cost < 1) return -1;
    value += cost * ingredient.Amount;
  }
  return value;
}

std::string ResourceCategoryManager::GetCategory(int points) const {
  for (const auto& category : _table.Categories)
    if (category.Min <= points && points <= category.Max) return category.CategoryId;
  return "";
}

std::string ResourceCategoryManager::GetPrice(const std::string& category) {
  return category.empty() || category == VIDEO ? category : _market.Price(category);
}

}  // namespace game::items
