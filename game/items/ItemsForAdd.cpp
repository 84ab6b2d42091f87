#include "game/items/ItemsForAdd.hpp"

#include "engine/base/Log.hpp"

namespace game::items {

ItemsForAdd::ItemsForAdd(const std::vector<CellRef>& cells, bool withoutSpecial) {
  for (const CellRef& cell : cells)
    if (cell->Thing() && (!withoutSpecial || (cell->IsLost() && !cell->Contains("Hook")))) Put(*cell);
}

void ItemsForAdd::Put(const Cell& cell) {
  if (!cell.Thing()) return engine::LogError("пустая ячейка");
  Items.push_back({cell.Thing()->GetUid(), cell.Quantity(), cell.Durability()});
}

}  // namespace game::items
