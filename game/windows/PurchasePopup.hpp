// Shows what the player has just received. A button leads to what waits in the mailbox.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Items.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/store/Products.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::windows {

struct PurchasePopupValue {
  bool IsMoney = false;  // currency was received
  bool IsBigIcon = false;
  std::string Icon = "";
  int Quantity = 0;         // 0 shows no number
  bool IsSuperBox = false;  // the things came out of a box
  ui::Action OnCloseWindow = nullptr;
  bool IsQuest = false;                        // the things are a quest's prize
  bool IsTakeReward = false;                   // the things are in the pockets already
  bool IsLeft = false;                         // the pockets had no room for the things
  std::vector<items::ItemForAdd> Things = {};  // named in the text; a single thing is also described
  ui::Action OnTake = nullptr;                 // puts the things into the pockets

  static PurchasePopupValue QuestReward() { return {.Icon = "lootbox_02", .IsQuest = true}; }
};

class UIPurchasePopup : public ui::UIAlertPopup, public ui::IHasDefaultButton {
 public:
  void SetIcon(const std::string& icon, bool isBig, int quantity, bool isGold = false);
  /// Sets the text of the button that leads on; "" hides the button.
  void SetGo(const std::string& text) { ui::SetGo(*_goButton, *_okButton, text); }
  void Listen(const ui::Action& onClose, const ui::Action& onGo = nullptr);
  ui::UISimpleButton* DefaultButton() const override {
    return _goButton->Owner().IsActive() ? _goButton : nullptr;
  }

 private:
  engine::Ref<ui::UISimpleButton> _goButton;
  engine::Ref<engine::Image> _bigIcon, _smallIcon;
  engine::Ref<engine::Label> _quantityText;
  FIELDS_AFTER(ui::UIAlertPopup, UIPurchasePopup, _goButton, _bigIcon, _smallIcon, _quantityText)
};

class PurchasePopupManager : public ui::AbstractWindowManager<UIPurchasePopup>,
                             public ui::IPopUp,
                             public ui::IPausesTime,
                             public ui::IOpen<PurchasePopupValue> {
 public:
  void Open(PurchasePopupValue value) override;
  void Listen() override {
    _view->Listen(OnBack(), [this] { OnGo(); });
  }
  void Hide(ui::Action onComplete) override;

 private:
  void SetGo(const PurchasePopupValue& value);
  void OnGo();

  ui::LocalizationManager& _localization = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  ui::Action _onCloseWindow, _onGo;
};

/// Shows the first thing of what was bought in the store. Nothing in the game opens this popup at present.
class PurchaseDonePopupManager : public ui::AbstractWindowManager<UIPurchasePopup>,
                                 public ui::IPopUp,
                                 public ui::IOpen<store::Goods> {
 public:
  void Open(store::Goods goods) override;
  void Listen() override { _view->Listen(OnBack()); }

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  const items::Items& _items = engine::Bound();
};

}  // namespace game::windows
