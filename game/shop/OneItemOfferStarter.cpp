#include "game/shop/OneItemOfferStarter.hpp"

namespace game::shop {

void OneItemOfferStarter::AddCounter() {
  _dataService.SetInt(kCount, GetStartCount() + 1);
  _dataService.Save(false);
}

bool OneItemOfferStarter::IfNotEnoughItemsThenBuyOneItemOffer(const std::vector<core::Ingredient>& missing,
                                                              const OneItemOfferValue& offer) {
  if (missing.size() != 1 || _position->Value() != core::PositionType::Anchor) return false;
  OneItemOfferValue value = offer;
  value.Item = _needs.GetIapForOneItem(missing.front().Thing);
  if (!_market.IsCanBuy(value.Item)) return false;
  _offers.OneItemOfferShow(value.Item);
  _windows.Window<OneItemOfferManager, OneItemOfferValue>().Fire(value);
  return true;
}

}  // namespace game::shop
