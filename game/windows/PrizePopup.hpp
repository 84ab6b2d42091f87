// Shows a prize that the player has just got, with light and sound of its own.
#pragma once

#include "game/items/ResultSlot.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::windows {

struct PrizeForMainBox {
  const items::Item* Item = nullptr;
  int Count = 1;
  bool HasMore = false;   // the window below has more prizes
  bool IsMailed = false;  // the prize waits in the mailbox
  ui::Action OnClose;     // runs after the popup has closed, unless the player wants another prize
  /// Replaces the opening of the mailbox, and runs before `OnClose`. Set by callers that show several prizes
  /// and open the mailbox after the last.
  ui::Action OnGo;
};

class UIMainBoxPrizeOpen : public ui::SlidingWindowPrefab, public ui::IHasDefaultButton {
 public:
  void SetPrize(const PrizeForMainBox& prize, const std::string& name);
  /// `go` is the text of the button that leads on to the mailbox; "" hides the button.
  void SetButtons(const std::string& take, const std::string& go);
  void Listen(const ui::Action& onAgain, const ui::Action& onTake, const ui::Action& onGo);
  ui::UISimpleButton* DefaultButton() const override { return _take; }

 private:
  engine::Ref<items::UIUpgradableResultSlot> _item;
  engine::Ref<engine::Label> _name;
  engine::Ref<engine::Object> _mail;
  engine::Ref<ui::UISimpleButton> _again, _take, _go;
  FIELDS(UIMainBoxPrizeOpen, _item, _name, _mail, _again, _take, _go)
};

class MainBoxPrizeOpenManager : public ui::AbstractWindowManager<UIMainBoxPrizeOpen>,
                                public ui::IPopUp,
                                public ui::IOpen<PrizeForMainBox> {
 public:
  void Open(PrizeForMainBox prize) override;
  void Show() override;
  void Listen() override;
  /// Hides the popup at once, as the window below may follow.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnTake();
  void OnGo();

  ui::LocalizationManager& _localization = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  PrizeForMainBox _prize;
};

}  // namespace game::windows
