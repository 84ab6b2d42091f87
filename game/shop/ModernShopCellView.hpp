// Shows a product for sale, on a card of the shop or in a window of its own. A template leaves out the parts
// that it has no room for.
#pragma once

#include "game/items/ResultSlot.hpp"
#include "game/shop/ModernShopHelper.hpp"

namespace game::analytics {
class AbTestManager;
}
namespace game::shop {

class ModernShopCellView : public engine::Component {
 public:
  void Set(const ProductLook& product);
  void SetTime(int secondsLeft);  // 0 hides the clock
  /// Shows the time until the product can be had again in place of its price. 0 shows the price.
  void SetWait(int seconds);
  const engine::Ref<ui::UISimpleButton>& BuyButton() const { return _buy; }
  const engine::Ref<ui::UISimpleButton>& InfoButton() const { return _info; }  // only boxes show it

 private:
  /// Fills the slots with the things. If there are too many, the last slot gives way to the number of the
  /// rest.
  void SetThings(const std::vector<ProductLook::Thing>& things);
  void SetHint(const std::string& item);
  void SetRibbon();

  engine::Ref<engine::Image> _icon, _ribbon;
  engine::Ref<engine::Label> _count, _name, _text, _more, _price, _oldPrice, _discount, _ribbonText, _time;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _things;
  engine::Ref<engine::Object> _coin, _film, _clock;
  engine::Ref<items::HintStatusComponent> _hint;
  engine::Ref<ui::UISimpleButton> _buy, _info;
  FIELDS(ModernShopCellView, _icon, _ribbon, _count, _name, _text, _more, _price, _oldPrice, _discount,
         _ribbonText, _time, _things, _coin, _film, _clock, _hint, _buy, _info)

  ProductLook _product;
};

/// The window of an offer, whose logic gets the look of its product from the `ModernShopHelper`.
class OfferView : public ui::SlidingWindowPrefab {
 public:
  /// Makes the window plain for players who are in the old group of the trial "offer_screens".
  void Inject(const analytics::AbTestManager& trials);

  void Set(const ProductLook& product) { _product->Set(product); }
  void SetTime(int secondsLeft) { _product->SetTime(secondsLeft); }
  void Listen(const ui::Action& onBuy, const ui::Action& onClose) {
    ListenTo(_product->BuyButton(), onBuy);
    ListenToClose(onClose);
  }

 private:
  engine::Ref<ModernShopCellView> _product;
  std::vector<engine::Ref<engine::Object>> _splendour;  // hidden in a plain window
  FIELDS(OfferView, _product, _splendour)
};

}  // namespace game::shop
