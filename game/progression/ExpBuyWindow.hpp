// Sells the experience that a player lacks for a level.
#pragma once

#include "game/shop/OneItemOffer.hpp"

namespace game::progression {

class ExpirienceManager;

/// The first product that gives at least so much experience, or null.
const store::IAPItem* FindExperience(const store::IAPsDataBase& products, int atLeast);

/// Opened with the level that is needed, as players see it.
class ExpBuyWindowManager : public engine::Alive,
                            public ui::AbstractWindowManager<shop::OfferView>,
                            public ui::IPopUp,
                            public ui::IOpen<int> {
 public:
  ExpBuyWindowManager();

  void Open(int level) override;
  void Listen() override;

 private:
  void Buy();
  void Give(const store::Goods& goods, int level);

  const store::IAPsDataBase& _products = engine::Bound();
  shop::MarketProxy& _market = engine::Bound();
  const shop::ModernShopHelper& _helper = engine::Bound();
  ExpirienceManager& _experience = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const store::IAPItem* _product = nullptr;
  int _level = 0;
};

}  // namespace game::progression
