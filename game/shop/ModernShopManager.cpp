#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

void ModernShopManager::AddItems(const items::ItemsForAdd& data) {
  for (const items::ItemForAdd& item : data.Items)
    if (item.Uid == "Dublon")
      _dublonSignals.DublonAdd.Fire(item.Quantity, "purchase");
    else
      _mailManager.PutMessage({item.Uid, item.Quantity});
}

void ModernShopManager::SendToMail(const items::ItemsForAdd& data, const std::string& icon,
                                   ui::Action onCloseWindow) {
  AddItems(data);
  _purchasePopup.Fire(
      {.IsBigIcon = true, .Icon = icon, .IsSuperBox = true, .OnCloseWindow = std::move(onCloseWindow)});
}

}  // namespace game::shop
