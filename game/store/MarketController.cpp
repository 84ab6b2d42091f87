#include "game/store/MarketController.hpp"

#include <utility>

#include "engine/base/Log.hpp"

namespace game::store {

void MarketController::Initialize() {
  if (std::exchange(_isStarted, true)) return;
  std::vector<engine::Product> products;
  for (const IAPItem& item : _products.List)
    if (item.Price > 0)
      products.push_back(
          {.Id = item.Uid, .Title = item.Uid, .Price = item.Price, .IsConsumable = item.IsConsumable});
  _store.Start(std::move(products), *this);
}

void MarketController::OnStoreFailed(const std::string& reason) {
  _isStarted = false;
  engine::LogError("The store can't be reached: " + reason);
}

std::string MarketController::Price(const std::string& uid) const {
  const engine::Product* const product = _store.Find(uid);
  return product && product->IsAvailable ? product->PriceText : "";
}

}  // namespace game::store
