#include "game/shop/OneItemOffer.hpp"

#include <stdexcept>

namespace game::shop {

void OneItemOfferManager::Open(OneItemOfferValue value) {
  const store::IAPItem* const product = _helper.GetIapItem(value.Item);
  if (!product) throw std::invalid_argument("there is no product called " + value.Item);
  _view->Set(_helper.GetLook(*product));
  _value = std::move(value);
}

void OneItemOfferManager::Listen() {
  _view->Listen([this] { Buy(); }, OnBack());
}

void OneItemOfferManager::Buy() {
  Close();  // before others open
  _shop.Buy({.Product = _value.Item, .Placement = "one_item_offer", .OnBought = _value.OnBuy});
}

}  // namespace game::shop
