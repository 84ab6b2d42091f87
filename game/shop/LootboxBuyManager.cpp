#include "game/shop/LootboxBuyManager.hpp"

namespace game::shop {

void LootboxBuyManager::AddLootbox(const std::string& uid, int quantity) {
  _mailManager.PutLootbox(uid, quantity);
  const windows::PurchasePopupValue note{
      .Icon = _items.Get(uid).Icon, .Quantity = quantity, .IsSuperBox = true, .Thing = uid};
  // When its turn comes it lets everything else go first: a chest that opens is worth more than a note.
  _windows.DoInPeace([=, this] { _windows.OpenInPeace<windows::PurchasePopupManager>(note); });
}

}  // namespace game::shop
