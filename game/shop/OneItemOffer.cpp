#include "game/shop/OneItemOffer.hpp"

#include <stdexcept>

#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::shop {

void OneItemOfferManager::Open(OneItemOfferValue value) {
  const store::IAPItem* const product = _helper.GetIapItem(value.Item);
  if (!product) throw std::invalid_argument("there is no product called " + value.Item);
  ProductLook look = _helper.GetLook(*product);
  if (!value.Text.empty()) look.Text = value.Text;
  _view->Set(look);
  if (value.Placement == OneItemOfferValue().Placement) _analytics.OtherOffersShow(value.Item);
  _product = product;
  _value = std::move(value);
}

void OneItemOfferManager::Listen() {
  _view->Listen([this] { Buy(); }, OnBack());
  _pauseSettings.Fire(true);
}

void OneItemOfferManager::Unlisten() {
  _pauseSettings.Fire(false);
  AbstractWindowManager::Unlisten();
}

void OneItemOfferManager::Buy() {
  const ShopPurchase purchase{_value.Item, _value.Placement, _value.OnBuy, _value.IntoPockets};
  Close();  // before others open
  _shop.Sell(*_product, purchase);
}

}  // namespace game::shop
