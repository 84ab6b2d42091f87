// Sells missing items for real money. Their total value decides their category: a product of the store, or a
// film.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Items.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/shop/MarketProxy.hpp"

namespace game::items {

struct ResourcesCategory {
  struct Category {
    std::string CategoryId;  // the product, or "Video" for a film
    int Min = 0, Max = 0;    // total value, both included
    FIELDS(Category, CategoryId, Min, Max)
  };

  std::vector<Category> Categories;
  FIELDS(ResourcesCategory, Categories)
};

class ResourceCategoryManager {
 public:
  static constexpr const char *VIDEO = "Video", *Place = "ResourceCategory";
  using OnComplete = shop::MarketProxy::OnComplete;

  /// `onRestoreComplete` runs for purchases that complete later, with the things that they were made for.
  void Listen(engine::Ref<engine::Alive> owner, shop::InappRestoreManager::OnRestore onRestoreComplete) {
    _restore.Listen(Place, std::move(owner), std::move(onRestoreComplete));
  }

  int GetSummValue(const std::vector<core::Ingredient>& ingredients) const;  // -1 when a thing has no price
  // The category for a total value; "" when the items can't be bought.
  std::string GetCategory(int points) const;
  std::string GetCategory(const std::vector<core::Ingredient>& ingredients) const {
    return GetCategory(GetSummValue(ingredients));
  }
  // The price as a button shows it, or "Video" for a film.
  std::string GetPrice(const std::string& category);
  std::string GetPrice(int points) { return GetPrice(GetCategory(points)); }
  std::string GetPrice(const std::vector<core::Ingredient>& things) { return GetPrice(GetCategory(things)); }
  /// `onBuy` gets the things as the goods' reward.
  void Buy(const std::string& category, std::vector<core::Ingredient> things, OnComplete onBuy,
           const std::string& placement) {
    _market.Buy(category, std::move(onBuy), placement, Place, std::move(things));
  }

 private:
  const ResourcesCategory& _table = engine::Bound();
  const Items& _items = engine::Bound();
  shop::MarketProxy& _market = engine::Bound();
  shop::InappRestoreManager& _restore = engine::Bound();
};

}  // namespace game::items
