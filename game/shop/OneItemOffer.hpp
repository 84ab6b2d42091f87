// Offers a single product.
#pragma once

#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

struct OneItemOfferValue {
  std::string Item;  // the product
  ui::Action OnBuy = nullptr;
};

class OneItemOfferManager : public ui::AbstractWindowManager<OfferView>,
                            public ui::IPopUp,
                            public ui::IOpen<OneItemOfferValue> {
 public:
  void Open(OneItemOfferValue value) override;
  void Listen() override;

 private:
  void Buy();

  const ModernShopHelper& _helper = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  OneItemOfferValue _value;
};

}  // namespace game::shop
