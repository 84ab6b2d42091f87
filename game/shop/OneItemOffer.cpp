#include "game/shop/OneItemOffer.hpp"

#include <stdexcept>

#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(OneItemOfferView)

void OneItemOfferView::SetPrice(const std::string& price) {
  _price->SetText(price);
  _buyButton->SetBlockedWithChangeTransparency(price == MarketProxy::kUnknown);
}

void OneItemOfferView::Listen(const ui::Action& onBuy, const ui::Action& onClose) {
  Hear(_buyButton, onBuy);
  HearClose(onClose);
}

void OneItemOfferManager::Open(OneItemOfferValue value) {
  const store::IAPItem* const product = _products.Get(value.Item);
  if (!product) throw std::invalid_argument("there is no product called " + value.Item);
  _view->Refresh(_localization.Get(product->name_lang_key), _localization.Get(product->Text));
  _view->SetIcon(product->Icon_id, value.BigIcon, 0);
  _view->SetPrice(_market.Price(product->Uid));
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
