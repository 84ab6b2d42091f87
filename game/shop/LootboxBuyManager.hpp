// Loot boxes that the player has bought or found wait in the mailbox until they are opened.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/shop/ModernShopMail.hpp"

namespace game::shop {

class LootboxBuyManager {
 public:
  bool IsItemLootbox(const std::string& uid) const {
    const items::Item* const item = _items.Get(core::ThingType{uid});
    return item && item->Kind == items::ThingClass::Lootbox;
  }
  void AddLootbox(const std::string& uid, int quantity);

 private:
  const items::Items& _items = engine::Bound();
  MailManager& _mailManager = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
};

}  // namespace game::shop
