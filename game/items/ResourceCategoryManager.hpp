// Missing things can be bought for real money. What a set is worth puts it into one of a few categories, each
// a product of the store.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Items.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/shop/MarketProxy.hpp"

namespace game::items {

struct ResourcesCategory {
  struct Category {
    std::string CategoryId;  // the product, or "Video" for a film
    int Min = 0, Max = 0;    // what a set is worth, both included
    FIELDS(Category, CategoryId, Min, Max)
  };

  std::vector<Category> Categories;
  FIELDS(ResourcesCategory, Categories)
};

class ResourceCategoryManager : public engine::Alive {
 public:
  static constexpr const char *VIDEO = "Video", *Place = "ResourceCategory";
  using OnComplete = shop::MarketProxy::OnComplete;

  ResourceCategoryManager();

  /// Hears of purchases that complete after a restart.
  void Listen(OnComplete onRestoreComplete) { _onRestoreComplete = std::move(onRestoreComplete); }

  int GetSummValue(const std::vector<core::Ingredient>& ingredients) const;  // -1 with something priceless
  std::string GetCategory(
      const std::vector<core::Ingredient>& ingredients) const;  // "" when it can't be bought
  std::string GetPrice(const std::string& category) const;      // for a button
  void Buy(const std::string& category, OnComplete onBuy, const std::string& placement) {
    _market.Buy(category, std::move(onBuy), placement, Place);
  }

 private:
  const ResourcesCategory& _table = engine::Bound();
  const Items& _items = engine::Bound();
  shop::MarketProxy& _market = engine::Bound();
  OnComplete _onRestoreComplete;
};

}  // namespace game::items
