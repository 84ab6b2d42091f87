// Offers the things that an action lacks: for a film, for money, or in the shop.
#pragma once

#include "game/core/Ingredient.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/items/ResultSlot.hpp"

namespace game::windows {

class BankManager;

class UIItemPurchseWithVideoPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(ui::Action onVideo, ui::Action onBuy, ui::Action onShop, const ui::Action& onClose);
  void Unlisten() override;
  void SetDescription(const std::string& text) { _description->SetText(text); }
  void SetCells(const std::vector<core::Ingredient>& items);
  /// Of the three buttons only the one for this price is there: "Video", what the store says, or none.
  void SetPrice(const std::string& price);

 private:
  engine::Ref<engine::Label> _description, _price;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _cells;
  engine::Ref<ui::UISimpleButton> _videoButton, _buyButton, _shopButton, _closeButton;
  FIELDS(UIItemPurchseWithVideoPopup, _description, _price, _cells, _videoButton, _buyButton, _shopButton,
         _closeButton)
};

struct ItemsPurchaseData {
  std::string Price;
  std::vector<core::Ingredient> Items;
  ui::Action OnVideo, OnBuy;
};

class ItemsPurchaseWithVideoManager : public ui::AbstractWindowManager,
                                      public ui::IPopUp,
                                      public ui::IOpen<ItemsPurchaseData> {
 public:
  using Data = ItemsPurchaseData;

  ItemsPurchaseWithVideoManager(UIItemPurchseWithVideoPopup& view, core::OnBack& onBack,
                                ui::LocalizationManager& localization, ui::WindowsController& windows)
      : AbstractWindowManager(view),
        _popup(view),
        _onBack(onBack),
        _localization(localization),
        _bank(windows.Window<BankManager, std::string>()) {}

  void Open(Data value) override;
  void Listen() override;

 private:
  engine::Ref<UIItemPurchseWithVideoPopup> _popup;
  core::OnBack& _onBack;
  ui::LocalizationManager& _localization;
  const ui::OpenSignal<BankManager, std::string> _bank;
  Data _data;
};

}  // namespace game::windows
