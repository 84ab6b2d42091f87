#include "game/shop/ItemsPurchaseWithVideo.hpp"

#include "engine/scene/Describe.hpp"
#include "game/items/Items.hpp"
#include "game/shop/MarketProxy.hpp"

namespace game::shop {

COMPONENT(UIItemPurchseWithVideoPopup)

void UIItemPurchseWithVideoPopup::Listen(const ui::Action& onVideo, const ui::Action& onCoins,
                                         const ui::Action& onBuy, const ui::Action& onShop,
                                         const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_videoButton, onVideo);
  ListenTo(_coinsButton, onCoins);
  ListenTo(_buyButton, onBuy);
  ListenTo(_shopButton, onShop);
}

void UIItemPurchseWithVideoPopup::SetCells(const std::vector<core::Ingredient>& items) {
  for (size_t index = 0; index < _cells.size(); ++index) {
    const bool isThere = index < items.size() && items[index].Item;
    _cells[index]->Owner().SetActive(isThere);
    if (isThere) _cells[index]->Set(*items[index].Item, items[index].Amount, false, -1);
  }
}

void UIItemPurchseWithVideoPopup::SetPrice(const std::string& price) {
  const bool isKnown = price != MarketProxy::kUnknown;
  _videoButton->Owner().SetActive(price == "Video");
  _shopButton->Owner().SetActive(price.empty());
  _buyButton->Owner().SetActive(isKnown && !price.empty() && price != "Video");
  _buyButton->Owner().Parent()->SetActive(isKnown);
  _price->SetText(price);
}

/// If the player has some of the things elsewhere, tells where, and offers nothing for sale.
void ItemsPurchaseWithVideoManager::Open(Data value) {
  _data = std::move(value);
  const std::string own = _itemLocator.Tell(_data.Items);
  const std::string price = own.empty() ? _data.Price : MarketProxy::kUnknown;
  const char* const text =
      price != MarketProxy::kUnknown ? "PurchseWithVideo.Variant1" : "PurchseWithVideo.Variant2";
  _view->SetDescription(own.empty() ? _localization.Get(text) : own);
  _view->SetCells(_data.Items);
  _view->SetPrice(price);
}

void ItemsPurchaseWithVideoManager::Listen() {
  const auto closeThen = [this](ui::Action action) {
    return [this, action] {
      Close();
      if (action) action();
    };
  };
  _view->Listen(
      closeThen(_data.OnVideo), closeThen(_data.OnCoins), closeThen(_data.OnBuy),
      [this] { _bank.Fire("Resources"); }, closeThen(nullptr));
}

}  // namespace game::shop
