// The window that offers one product.
#pragma once

#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

struct OneItemOfferValue {
  std::string Item;  // the product
  ui::Action OnBuy = nullptr;
  std::string Placement = "one_item_offer";
  bool IntoPockets = false;  // as in `ShopPurchase`, like `OnBuy`
  std::string Text = "";     // why the product is offered; "" shows its own text
};

/// Stays open until the player gets the product or closes the window. So a failed purchase can be tried
/// again.
class OneItemOfferManager : public ui::AbstractWindowManager<OfferView>,
                            public ui::IPopUp,
                            public ui::IPausesTime,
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
  OneItemOfferValue _value;
  const store::IAPItem* _product = nullptr;
};

}  // namespace game::shop
