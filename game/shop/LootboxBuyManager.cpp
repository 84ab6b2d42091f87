#include "game/shop/LootboxBuyManager.hpp"

#include "game/windows/PurchasePopup.hpp"

namespace game::shop {

void LootboxBuyManager::AddLootbox(const std::string& uid, int quantity) {
  _mailManager.PutLootbox(uid, quantity);
  _windows.OpenWhenIdle<windows::PurchasePopupManager>(windows::PurchasePopupValue{
      .Icon = _items.Get(uid).Icon, .Quantity = quantity, .IsSuperBox = true, .Things = {{uid}}});
}

}  // namespace game::shop
