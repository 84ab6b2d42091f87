#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

void ModernShopManager::AddItems(const items::ItemsForAdd& data) {
  for (const items::ItemForAdd& item : data.Items)
    if (item.Uid == "Dublon")
      _dublonSignals.DublonAdd.Fire(item.Quantity, "purchase");
    else
      _mailManager.PutMessage({item.Uid, item.Quantity});
}

void ModernShopManager::ShowSendMailWindow(const std::string& icon) {
  _purchasePopup.Fire({.IsBigIcon = true, .Icon = icon, .IsSuperBox = true});
}

}  // namespace game::shop
