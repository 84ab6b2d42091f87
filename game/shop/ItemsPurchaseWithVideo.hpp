// Offers the things that an action lacks: for a film, for money, or in the shop.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Ingredient.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/stations/ItemLocator.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/PopupViews.hpp"

namespace game::shop {

class UIItemPurchseWithVideoPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onVideo, const ui::Action& onCoins, const ui::Action& onBuy,
              const ui::Action& onShop, const ui::Action& onClose);
  void SetDescription(const std::string& text) { _description->SetText(text); }
  void SetCells(const std::vector<core::Ingredient>& items);
  /// Shows one of three buttons: the film for "Video", the shop for "", and the price for any other text.
  /// `MarketProxy::kUnknown` hides them all.
  void SetPrice(const std::string& price);

 private:
  engine::Ref<engine::Label> _description, _price;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _cells;
  engine::Ref<ui::UISimpleButton> _videoButton, _buyButton, _shopButton;
  engine::Ref<ui::UISimpleButton> _coinsButton;  // the template hides it
  FIELDS(UIItemPurchseWithVideoPopup, _description, _price, _cells, _videoButton, _buyButton, _shopButton,
         _coinsButton)
};

struct ItemsPurchaseData {
  std::string Price;
  std::vector<core::Ingredient> Items;
  ui::Action OnCoins, OnVideo, OnBuy;
};

class ItemsPurchaseWithVideoManager : public ui::AbstractWindowManager<UIItemPurchseWithVideoPopup>,
                                      public ui::IPopUp,
                                      public ui::IOpen<ItemsPurchaseData> {
 public:
  using Data = ItemsPurchaseData;

  ItemsPurchaseWithVideoManager()
      : _bank(engine::Bound<ui::WindowsController>().Window<windows::BankManager, std::string>()) {}

  void Open(Data value) override;
  void Listen() override;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  const stations::ItemLocator& _itemLocator = engine::Bound();
  const ui::OpenSignal<windows::BankManager, std::string> _bank;
  Data _data;
};

}  // namespace game::shop
