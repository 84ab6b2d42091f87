#include "game/shop/LootboxBuyManager.hpp"

namespace game::shop {

void LootboxBuyManager::AddLootbox(const std::string& uid, int quantity) {
  _mailManager.PutLootbox(uid, quantity);
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
      {.Icon = _items.Get(uid).Icon, .Quantity = quantity, .IsSuperBox = true});
}

}  // namespace game::shop
