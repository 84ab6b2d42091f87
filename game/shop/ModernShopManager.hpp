// The shop, and with it everything that reaches the player through the mailbox.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/shop/MailManager.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/UnbuiltPanel.hpp"

namespace game::shop {

class ModernShopManager : public windows::UnbuiltPanel<windows::IBank> {
 public:
  /// The shelf to begin at when it is shown next.
  static inline engine::Lasting<std::string> NeedOpenRubric{};

  ModernShopManager()
      : _purchasePopup(engine::Bound<ui::WindowsController>()
                           .Window<windows::PurchasePopupManager, windows::PurchasePopupValue>()) {}

  std::string Uid() const override { return "RegularIAPs"; }

  /// Into the mailbox, but for the premium currency, which the player has at once.
  void AddItems(const items::ItemsForAdd& data);
  void ShowSendMailWindow(const std::string& icon);  // tells that the mailbox has something new

 private:
  MailManager& _mailManager = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  const ui::OpenSignal<windows::PurchasePopupManager, windows::PurchasePopupValue> _purchasePopup;
};

}  // namespace game::shop
