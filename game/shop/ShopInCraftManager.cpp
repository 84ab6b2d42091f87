#include "game/shop/ShopInCraftManager.hpp"

namespace game::shop {

void ShopInCraftManager::CreateShop(const engine::Object& place, const std::string& tab) {
  const auto cells = _cards.GetCells(_data.GetShopInCraft(tab));
  std::vector<ShopCard> cards;
  for (const ModernShopCell& cell : cells) cards.push_back(_cards.GetCard(cell));
  _shelf = *place.Find<ModernShopShelf>();
  _shelf->Show(std::move(cards));
  _shelf->Listen([this, cells](int number) { _cards.Press(cells[number]); });
}

}  // namespace game::shop
