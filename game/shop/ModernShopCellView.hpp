// Shows a product for sale, on a card of the shop or in a window of its own. A template leaves out the parts
// that it has no room for.
#pragma once

#include "game/items/ResultSlot.hpp"
#include "game/shop/ModernShopHelper.hpp"

namespace game::shop {

class ModernShopCellView : public engine::Component {
 public:
  void Set(const ProductLook& product);
  void SetTime(int secondsLeft);  // 0 hides the clock
  const engine::Ref<ui::UISimpleButton>& BuyButton() const { return _buy; }

 private:
  /// Each tells about itself when it is pressed. Where some have no place, a number stands for them.
  void SetThings(const std::vector<ProductLook::Thing>& things);

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _count, _name, _text, _more, _price, _oldPrice, _discount, _time;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _things;
  engine::Ref<engine::Object> _coin, _film;
  engine::Ref<ui::UISimpleButton> _buy;
  FIELDS(ModernShopCellView, _icon, _count, _name, _text, _more, _price, _oldPrice, _discount, _time, _things,
         _coin, _film, _buy)
};

/// The window of an offer, whose logic gets the look of its product from the `ModernShopHelper`.
class OfferView : public ui::SlidingWindowPrefab {
 public:
  void Set(const ProductLook& product) { _product->Set(product); }
  void SetTime(int secondsLeft) { _product->SetTime(secondsLeft); }
  void Listen(const ui::Action& onBuy, const ui::Action& onClose) {
    Hear(_product->BuyButton(), onBuy);
    HearClose(onClose);
  }

 private:
  engine::Ref<ModernShopCellView> _product;
  FIELDS(OfferView, _product)
};

}  // namespace game::shop
