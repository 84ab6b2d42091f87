#include "game/items/ItemsForAdd.hpp"

#include "engine/base/Log.hpp"
#include "game/ui/Localization.hpp"

namespace game::items {

ItemsForAdd::ItemsForAdd(const std::vector<CellRef>& cells, bool withoutSpecial) {
  for (const CellRef& cell : cells)
    if (cell->Thing() && (!withoutSpecial || (cell->IsLostAtDeath() && !cell->Contains("Hook")))) Put(*cell);
}

void ItemsForAdd::Put(const Cell& cell) {
  if (!cell.Thing()) return engine::LogError("пустая ячейка");
  Items.push_back({cell.Thing()->GetUid(), cell.Quantity(), cell.Durability()});
}

ItemsForAdd AlreadyCounted(ItemsForAdd items) {
  for (ItemForAdd& item : items.Items) item.IsCounted = true;
  return items;
}

std::string ListOf(const std::vector<ItemForAdd>& things, ui::LocalizationManager& localization) {
  std::string list;
  for (const ItemForAdd& thing : things) {
    list += (list.empty() ? "" : ", ") + localization.Get(thing.Uid, "Name");
    if (thing.Quantity > 1) list += " (" + std::to_string(thing.Quantity) + ")";
  }
  return list;
}

}  // namespace game::items
