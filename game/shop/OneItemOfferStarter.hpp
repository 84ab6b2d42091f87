// Offers a missing thing as a pack, but only every few times that something is missing.
#pragma once

#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/shop/IapForNeeds.hpp"
#include "game/shop/OfferProxy.hpp"
#include "game/shop/OneItemOffer.hpp"

namespace game::shop {

class OneItemOfferStarter {
 public:
  /// Counts one more time that something was missing.
  void AddCounter();
  bool IsNeedShow() const { return GetStartCount() % _needs.OneItemIapsFrequency() == 0; }

  /// Opens an offer if the player is at home, only one thing is missing, and a pack of it is for sale.
  /// Returns whether it did.
  bool IfNotEnoughItemsThenBuyOneItemOffer(const std::vector<core::Ingredient>& missing,
                                           const OneItemOfferValue& offer);

 private:
  static constexpr const char* kCount = "one.item.offer.starter";

  int GetStartCount() const { return _dataService.GetInt(kCount); }

  core::IDataService& _dataService = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const IapForNeeds& _needs = engine::Bound();
  OfferProxy& _offers = engine::Bound();
  const MarketProxy& _market = engine::Bound();
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _position = core::kPlayerPosition.Read();
};

}  // namespace game::shop
