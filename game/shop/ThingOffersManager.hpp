// Offers a finished thing to a player who lacks its parts.
#pragma once

#include "game/shop/IapForNeeds.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/OfferProxy.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::shop {

class ThingOffersManager {
 public:
  /// False when there is no offer for `item`, or it can't be bought.
  bool ShowThingOffers(const std::string& item);

 private:
  ui::WindowsController& _windows = engine::Bound();
  const IapForNeeds& _needs = engine::Bound();
  OfferProxy& _offers = engine::Bound();
  const MarketProxy& _market = engine::Bound();
};

}  // namespace game::shop
