#include "game/shop/ThingOffersManager.hpp"

#include "game/shop/OneItemOffer.hpp"

namespace game::shop {

bool ThingOffersManager::ShowThingOffers(const std::string& item) {
  const std::string iap = _needs.GetIapForThing({item});
  if (!_market.IsCanBuy(iap)) return false;
  _offers.ManyItemsOfferShow(iap);
  _windows.Window<OneItemOfferManager, OneItemOfferValue>().Fire(
      {.Item = iap, .Placement = "thing_offer_for_" + item, .IntoPockets = true});
  return true;
}

}  // namespace game::shop
