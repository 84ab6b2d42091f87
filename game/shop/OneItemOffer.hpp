// Offers a single product, whatever is in it.
#pragma once

#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

struct OneItemOfferValue {
  std::string Item;  // the product
  ui::Action OnBuy = nullptr;
  std::string Placement = "one_item_offer";
  bool IntoPockets = false;  // `ShopPurchase` tells what both mean
  std::string Text = "";     // why it is offered, in place of what the product tells of itself
};

/// It stays open until its product is the player's or nobody wants it: after a refusal one can try again.
class OneItemOfferManager : public ui::AbstractWindowManager<OfferView>,
                            public ui::IPopUp,
                            public ui::IHoldsTime,
                            public ui::IOpen<OneItemOfferValue> {
 public:
  OneItemOfferManager();

  void Open(OneItemOfferValue value) override;
  void Listen() override;

 private:
  void Buy();
  void OnGot(const std::string& product);

  const ModernShopHelper& _helper = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OneItemOfferValue _value;
  const store::IAPItem* _product = nullptr;
};

}  // namespace game::shop
