#include "game/shop/ModernShopData.hpp"

#include <algorithm>
#include <stdexcept>

namespace game::shop {

int ModernShopRubric::GetAmountLines() const {
  int last = 0;
  for (const ModernShopCell& cell : Cells) last = std::max(last, cell.Line);
  return last + 1;
}

std::vector<ModernShopCell> ModernShopRubric::GetCells(int line) const {
  std::vector<ModernShopCell> cells;
  std::ranges::copy_if(Cells, std::back_inserter(cells),
                       [&](const ModernShopCell& cell) { return cell.Line == line; });
  return cells;
}

const ModernShopRubric& ModernShopData::GetRubric(TypeModernShopRubric type) const {
  const auto found = std::ranges::find(_modernShop, type, &ModernShopRubric::Type);
  if (found == _modernShop.end())
    throw std::logic_error("the shop has no rubric of the kind " + std::string(engine::NameOf(type)));
  return *found;
}

const ModernShopRubric& ModernShopData::GetShopInCraft(const std::string& tab) const {
  const auto own = std::ranges::find_if(_modernShop, [&](const ModernShopRubric& rubric) {
    return rubric.Type == TypeModernShopRubric::ShopInCraft && rubric.Uid == tab;
  });
  return own == _modernShop.end() ? GetRubric(TypeModernShopRubric::ShopInCraft) : *own;
}

engine::Color ModernShopData::GetRibbonColor(TypeRibbon type) const {
  const auto found = std::ranges::find(_ribbonColorses, type, &RibbonColors::Type);
  return found == _ribbonColorses.end() ? engine::Color{0, 0, 0} : found->Color;
}

}  // namespace game::shop
