#include "game/items/Containers.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"

namespace game::items {
namespace {

template <class Is>
int FirstIndex(const IStorage& storage, const Is& is) {
  const auto& cells = storage.Cells();
  const auto cell = std::find_if(cells.begin(), cells.end(), [&](const CellRef& each) { return is(*each); });
  return cell == cells.end() ? -1 : static_cast<int>(cell - cells.begin());
}

int CountEmpty(const IStorage& storage) {
  const auto& cells = storage.Cells();
  return static_cast<int>(
      std::count_if(cells.begin(), cells.end(), [](const CellRef& cell) { return cell->IsEmpty(); }));
}

int StackOf(const Item& item) { return std::max(item.StackSize, 1); }

}  // namespace

bool AbstractContainer::Contains(const std::string& uid, int count) const {
  const Cell* const cell = uid.empty() ? nullptr : Storage->Find(uid);
  return cell && cell->Quantity() >= count;
}

bool AbstractContainer::ContainsThingUse(ThingUse value) const {
  return FirstIndex(*Storage, [=](const Cell& cell) { return cell.EqualByThingClass(value); }) >= 0;
}

int AbstractContainer::Empty() const {
  return FirstIndex(*Storage, [](const Cell& cell) { return cell.IsEmpty(); });
}

void AbstractContainer::Deselect() {
  if (Cell* cell = Selected()) cell->Selected = false;
}

const Item& StackContainer::Known(const core::ThingType& value) const {
  if (const Item* item = _database.Get(value)) return *item;
  engine::LogError("[StackContainer] pick: " + value.Uid);
  throw std::out_of_range("В Items не найден " + value.Uid);
}

/// How many more of the item fit onto its stacks.
int StackContainer::RoomInStacks(const Item& item, bool fillsBlocked) const {
  int room = 0;
  if (item.Stackable())
    for (const CellRef& cell : Storage->Cells())
      if (cell->Contains(item.Uid) && (fillsBlocked || !cell->IsBlocked()))
        room += std::max(item.StackSize - cell->Quantity(), 0);
  return room;
}

/// How many of `count` items would find no room.
int StackContainer::CountWithoutRoom(const Item& item, int count, bool fillsBlocked) const {
  return std::max(count - RoomInStacks(item, fillsBlocked) - CountEmpty(*Storage) * StackOf(item), 0);
}

bool StackContainer::Put(const core::ThingType& value, int count, int durability) {
  if (count < 1 || value.IsNone()) return false;
  const Item& item = Known(value);
  if (item.Stackable())
    for (const CellRef& cell : Storage->Cells()) {
      if (count == 0) break;
      if (!cell->Contains(value) || cell->Quantity() >= item.StackSize) continue;
      const int fitting = std::min(count, item.StackSize - cell->Quantity());
      cell->Add(fitting);
      count -= fitting;
    }
  for (const CellRef& cell : Storage->Cells()) {
    if (count == 0) break;
    if (!cell->IsEmpty()) continue;
    const int fitting = std::min(count, StackOf(item));
    cell->Put(item, fitting, durability);
    count -= fitting;
  }
  if (count > 0) return false;
  Storage->Fire();
  return true;
}

bool StackContainer::IsEnoughSpace(const core::ThingType& value, int count) const {
  return count >= 1 && !value.IsNone() && CountWithoutRoom(Known(value), count, false) == 0;
}

bool StackContainer::IsEnoughSpace(const std::map<std::string, int>& counts) const {
  int empty = CountEmpty(*Storage);
  for (const auto& [uid, count] : counts) {
    const Item& item = Known(core::ThingType{uid});
    const int beside = std::max(count - RoomInStacks(item, true), 0);
    empty -= (beside + StackOf(item) - 1) / StackOf(item);
  }
  return empty >= 0;
}

int StackContainer::GetFitAmount(const core::ThingType& value, int count) const {
  return count - CountWithoutRoom(Known(value), count, true);
}

int StackContainer::Count(const std::string& uid) const {
  if (core::ThingType{uid}.IsNone()) return 0;
  int count = 0;
  for (const CellRef& cell : Storage->Cells())
    if (cell->Contains(uid)) count += cell->Quantity();
  return count;
}

bool StackContainer::Remove(const core::ThingType& value) {
  Cell* const cell = value.IsNone() ? nullptr : Storage->Find(value);
  if (!cell) return false;
  cell->Remove(1);
  Storage->Fire();
  return true;
}

bool StackContainer::Remove(const core::ThingType& value, int count) {
  if (value.IsNone() || Count(value) < count) return false;
  if (count <= 0) {
    Storage->Find(value) ? Storage->Fire() : Deselect();
    return true;
  }
  for (const CellRef& cell : Storage->Cells()) {
    if (count == 0) break;
    if (!cell->Contains(value)) continue;
    const int taken = std::min(count, cell->Quantity());
    cell->Remove(taken);
    count -= taken;
  }
  Storage->Fire();
  return true;
}

bool StackContainer::IsEnoughResourcesForRecipe(const Recipe& recipe, int amount) const {
  return std::all_of(
      recipe.Ingredients.begin(), recipe.Ingredients.end(),
      [=, this](const core::Ingredient& each) { return Count(each.Thing) >= each.Amount * amount; });
}

void StackContainer::Select(const core::ThingType& value) {
  bool found = false;
  if (!value.IsNone())
    for (const CellRef& cell : Storage->Cells()) found |= cell->Selected = cell->Contains(value);
  if (!found) throw std::invalid_argument("No item of \"" + value.Uid + "\" kind in inventory!");
  Storage->Fire();
}

const Item* StackContainer::Head() const {
  const int index = FirstIndex(*Storage, [](const Cell& cell) { return !cell.IsEmpty(); });
  return index < 0 ? nullptr : Storage->Cells()[index]->Thing();
}

int StackContainer::GetFirstIndex(const std::string& uid) const {
  return FirstIndex(*Storage, [&](const Cell& cell) { return cell.Contains(uid); });
}
int StackContainer::GetFirstIndex(ThingUse use) const {
  return FirstIndex(*Storage, [=](const Cell& cell) { return cell.EqualByThingClass(use); });
}
const Item* StackContainer::GetFirstItem(const std::string& uid) const {
  const int index = GetFirstIndex(uid);
  return index < 0 ? nullptr : Storage->Cells()[index]->Thing();
}
const Item* StackContainer::GetFirstItem(ThingUse use) const {
  const int index = GetFirstIndex(use);
  return index < 0 ? nullptr : Storage->Cells()[index]->Thing();
}

void StackContainer::Set(int index, const std::string& uid) {
  Storage->Cells().at(index)->Put(_database.Get(uid), 1);
}

void StackContainer::Add(int index, int count) {
  Cell& cell = *Storage->Cells().at(index);
  if (cell.Thing()) cell.Put(*cell.Thing(), count);
}

bool CellContainer::Put(int index, const core::ThingType& thing, int count) {
  if (!Check(index) || thing.IsNone() || count < 1) return false;
  Cell& cell = *Storage->Cells()[index];
  if (cell.IsBlocked() || (cell.Thing() && !cell.Contains(thing))) return false;
  const Item* const item = _database.Get(thing);
  if (!item || (!item->Stackable() && (count != 1 || !cell.IsEmpty()))) return false;
  if (item->Stackable() && cell.Quantity() + count > item->StackSize) return false;
  cell.Put(*item, count);
  Storage->Fire();
  return true;
}

bool CellContainer::Remove(int index, const core::ThingType& thing, int count) {
  if (!Check(index) || thing.IsNone() || count < 1) return false;
  Cell& cell = *Storage->Cells()[index];
  if (cell.Thing() && !cell.Contains(thing)) return false;
  cell.Remove(count);
  Storage->Fire();
  return true;
}

bool CellContainer::Swap(int index, Cell& other) {
  if (!Check(index) || Storage->Cells()[index].get() == &other) return false;
  Storage->Cells()[index]->Swap(other);
  Storage->Fire();
  return true;
}

/// A cell that has room for `count` of the item, or null.
Cell* CellContainer::RoomFor(const Item& item, int count, const Cell& except) const {
  for (const CellRef& cell : Storage->Cells())
    if (cell.get() != &except && cell->Thing() == &item &&
        cell->Quantity() + count <= std::min(cell->StackSize(), item.StackSize))
      return cell.get();
  const int empty = count <= item.StackSize ? Empty() : -1;
  return empty < 0 ? nullptr : Storage->Cells()[empty].get();
}

bool CellContainer::SwapOrCombine(int index, Cell& other, CellContainer& container) {
  if (!Check(index) || !other.Thing()) return false;
  Cell& target = *Storage->Cells()[index];
  if (&target == &other || target.IsBlocked()) return false;
  const Item& moved = *other.Thing();
  if (!target.Thing() || !moved.Stackable()) {
    if (!target.Thing() && other.Quantity() > moved.StackSize) {  // moves only one stack
      target.Put(moved, moved.StackSize);
      other.Remove(moved.StackSize);
    } else {
      target.Swap(other);
    }
  } else if (target.Thing() == &moved) {
    AddToCell(target, other);
  } else if (target.StackSize() < other.Quantity()) {
    // The target takes as many as its own limit allows, and what it held goes back.
    const Item& before = *target.Thing();
    const int cap = target.StackSize(), given = target.Quantity();
    Cell* const room = container.RoomFor(before, given, target);
    if (!room) return false;
    target.Set(&moved, cap);
    other.Remove(cap);
    room->Put(before, given);
  } else {
    target.Swap(other);
  }
  Storage->Fire();
  return true;
}

void CellContainer::AddToCell(Cell& self, Cell& other) {
  const int limit = self.StackSize() == INT_MAX ? self.Thing()->StackSize : self.StackSize();
  const int amount = std::min(limit - self.Quantity(), other.Quantity());
  if (amount <= 0) return;
  self.UnsafeAdd(amount);
  other.Remove(amount);
}

void CellContainer::Select(int index) {
  if (!Check(index)) return;
  Storage->Cells()[index]->Selected = true;
  Storage->Fire();
}

void CellContainer::Deselect(int index) {
  if (!Check(index)) return;
  Storage->Cells()[index]->Selected = false;
  Storage->Fire();
}

int CellContainer::GetIndex(const Cell& cell) const {
  return FirstIndex(*Storage, [&](const Cell& each) { return &each == &cell; });
}

void ContainersProxy::RemoveItems(const std::vector<CellRef>& cells, StackContainer& container,
                                  const std::string& placement) {
  std::vector<std::string> uids;
  std::vector<int> counts;
  for (const CellRef& cell : cells) {
    if (!cell->Thing()) continue;
    uids.push_back(cell->Thing()->GetUid());
    counts.push_back(cell->Quantity());
  }
  for (size_t index = 0; index < uids.size(); ++index)
    container.Remove(core::ThingType{uids[index]}, counts[index]);
  _removed.Fire(uids, counts, placement);
}

void ContainersProxy::RemoveItems(const std::vector<core::Ingredient>& ingredients, StackContainer& container,
                                  const std::string& placement) {
  std::vector<std::string> uids;
  std::vector<int> counts;
  for (const core::Ingredient& ingredient : ingredients) {
    if (!ingredient.Item) continue;
    container.Remove(ingredient.Thing, ingredient.Amount);
    uids.push_back(ingredient.Thing.Uid);
    counts.push_back(ingredient.Amount);
  }
  _removed.Fire(uids, counts, placement);
}

void ContainersProxy::RemoveItem(const core::ThingType& thing, int amount, StackContainer& container,
                                 const std::string& placement) {
  container.Remove(thing, amount);
  _removed.Fire({thing.Uid}, {amount}, placement);
}

}  // namespace game::items
