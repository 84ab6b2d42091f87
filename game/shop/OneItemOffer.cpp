#include "game/shop/OneItemOffer.hpp"

#include <stdexcept>

#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::shop {

OneItemOfferManager::OneItemOfferManager() {
  engine::Bound<TimeOfferEnd>().Listen(this, &OneItemOfferManager::OnGot);
}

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
}

void OneItemOfferManager::Buy() {
  _shop.Sell(*_product, {_value.Item, _value.Placement, _value.OnBuy, _value.IntoPockets});
}

/// Closes this window before the thanks open, so these lie over the window below.
void OneItemOfferManager::OnGot(const std::string& product) {
  if (product == _value.Item) Close();
}

}  // namespace game::shop
