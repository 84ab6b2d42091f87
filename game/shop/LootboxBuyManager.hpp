// Loot boxes that the player has bought or found wait in the mailbox until they are opened.
#pragma once

#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

class LootboxBuyManager {
 public:
  LootboxBuyManager(const items::Items& items, MailManager& mailManager, ui::WindowsController& windows)
      : _items(items), _mailManager(mailManager), _windows(windows) {}

  bool IsItemLootbox(const std::string& uid) const {
    const items::Item* const item = _items.Get(core::ThingType{uid});
    return item && item->Kind == items::ThingClass::Lootbox;
  }
  void AddLootbox(const std::string& uid, int quantity);

 private:
  const items::Items& _items;
  MailManager& _mailManager;
  ui::WindowsController& _windows;
};

}  // namespace game::shop
