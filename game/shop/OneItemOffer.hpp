// Offers a single product.
#pragma once

#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

class OneItemOfferView : public windows::UIPurchasePopup {
 public:
  void SetPrice(const std::string& price);
  void Listen(const ui::Action& onBuy, const ui::Action& onClose);

 private:
  engine::Ref<engine::Label> _price;
  engine::Ref<ui::UISimpleButton> _buyButton;
  FIELDS_AFTER(UIPurchasePopup, OneItemOfferView, _price, _buyButton)
};

struct OneItemOfferValue {
  std::string Item;  // the product
  bool BigIcon = false;
  ui::Action OnBuy = nullptr;
};

class OneItemOfferManager : public ui::AbstractWindowManager<OneItemOfferView>,
                            public ui::IPopUp,
                            public ui::IOpen<OneItemOfferValue> {
 public:
  void Open(OneItemOfferValue value) override;
  void Listen() override;

 private:
  void Buy();

  const store::IAPsDataBase& _products = engine::Bound();
  MarketProxy& _market = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  OneItemOfferValue _value;
};

/// For the players who are to see newer looks. There is one look so far.
class OneItemOfferManager2 : public OneItemOfferManager {};

}  // namespace game::shop
