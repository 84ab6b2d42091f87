#include "game/items/Transfer.hpp"

#include <algorithm>

namespace game::items {

bool Transfer(IStorage& from, IStorage& to) {
  for (const CellRef& cell : from.Cells()) {
    if (!cell->Thing() || cell->IsBlocked()) continue;
    const Item& item = *cell->Thing();
    for (const CellRef& stack : to.Cells()) {
      if (!cell->Thing() || stack->IsBlocked() || !stack->Contains(item.GetUid())) continue;
      const int moved = std::min(item.StackSize - stack->Quantity(), cell->Quantity());
      if (moved < 1) continue;
      stack->Add(moved);
      cell->Remove(moved);
    }
    const auto free = std::ranges::find_if(to.Cells(), [](const CellRef& each) { return each->IsEmpty(); });
    if (!cell->Thing() || free == to.Cells().end()) continue;
    (*free)->Set(&item, cell->Quantity(), cell->Durability());
    cell->Reset();
  }
  return std::ranges::none_of(from.Cells(), [](const CellRef& cell) { return cell->Thing(); });
}

}  // namespace game::items
