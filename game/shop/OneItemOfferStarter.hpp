// Offers what is missing as a pack for money, but only now and then: who lacks something mostly wants to know
// where it comes from.
#pragma once

#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/shop/IapForNeeds.hpp"
#include "game/shop/OfferProxy.hpp"
#include "game/shop/OneItemOffer.hpp"

namespace game::shop {

class OneItemOfferStarter {
 public:
  /// Something is missing once more.
  void AddCounter();
  bool IsNeedShow() const { return GetStartCount() % _needs.OneItemIapsFrequency() == 0; }

  /// Answers whether it has opened: only aboard, for a single thing that is for sale by itself.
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
