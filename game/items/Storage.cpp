#include "game/items/Storage.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Text.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::items {

void Cell::SetBlocked(bool blocked) {
  _isBlocked = blocked;
  _isAvailable = !blocked;
}

float Cell::DurabilityPercent() const {
  return _thing && _thing->Durability > 0
             ? static_cast<float>(_durability) / static_cast<float>(_thing->Durability)
             : 0;
}

void Cell::Put(const Item& item, int count, int durability) {
  if (_isBlocked) return;
  _thing = &item;
  _durability = durability ? durability : item.Durability;
  Add(count);
}

void Cell::Set(const Item* item, int count, int durability) {
  _quantity = count;
  _thing = item;
  if (item) _durability = durability ? durability : item->Durability;
}

void Cell::Add(int count) {
  UnsafeAdd(count);
  if (_thing && _thing->Kind != ThingClass::Build) _quantity = std::min(_quantity, _thing->StackSize);
}

void Cell::UnsafeAdd(int count) { _quantity += std::max(count, 1); }

void Cell::SafeAdd(int count) {
  if (count < 1) throw std::invalid_argument("Count can't be smaller than 1");
  _quantity = std::min(_quantity + count, _thing ? _thing->StackSize : 0);
}

void Cell::Remove(int count) {
  count = std::abs(count);
  if (count > _quantity)
    throw std::invalid_argument(engine::Format("Not enough of items{0}/{1}", _quantity - count, count));
  _quantity -= count;
  if (_quantity == 0) Reset();
}

void Cell::Reset() {
  _thing = nullptr;
  Selected = false;
  _quantity = _durability = 0;
}

void Cell::UseItem(int value) {
  _lastBrokenItem.clear();
  if (*core::SaveSwitches::SandboxEnabled || _durability == 0 || !_thing) return;
  _durability -= value;
  if (_durability < 1) {
    _lastBrokenItem = _thing->GetUid();
    Reset();
  }
  OnUpdateDurability.Fire();
}

void Cell::CopyFrom(const Cell& other) {
  _thing = other._thing;
  _quantity = other._quantity;
  _durability = other._durability;
  _isAvailable = other._isAvailable;
  _isBlocked = other._isBlocked;
  Selected = other.Selected;
}

void Cell::Swap(Cell& other) {
  if (!other._thing) return;
  std::swap(_thing, other._thing);
  std::swap(_quantity, other._quantity);
  std::swap(_durability, other._durability);
  std::swap(_isAvailable, other._isAvailable);
  std::swap(_isBlocked, other._isBlocked);
  if (other._quantity == 0) other._thing = nullptr;
  Selected = other.Selected = false;
}

core::CellData ToData(const Cell& cell) {
  if (!cell.Thing() || cell.Quantity() <= 0) return {};
  return {cell.Thing()->GetUid(), cell.Quantity(), cell.Durability(), cell.IsBlocked()};
}

Cell* IStorage::Selected() const {
  for (const CellRef& cell : Cells())
    if (cell->Selected) return cell.get();
  return nullptr;
}

Cell* IStorage::Find(const std::string& uid) const {
  for (const CellRef& cell : Cells())
    if (cell->Contains(uid)) return cell.get();
  return nullptr;
}

Cell* IStorage::Find(ThingClass thingClass) const {
  for (const CellRef& cell : Cells())
    if (cell->Thing() && cell->Thing()->Kind == thingClass) return cell.get();
  return nullptr;
}

std::vector<CellRef> IStorage::CopyCells() const {
  std::vector<CellRef> copies;
  for (const CellRef& cell : Cells()) copies.emplace_back(std::make_shared<Cell>())->CopyFrom(*cell);
  return copies;
}

bool IStorage::IsEmpty() const {
  return std::none_of(Cells().begin(), Cells().end(), [](const CellRef& cell) {
    return !cell->IsBlocked() && cell->Thing() && cell->Quantity() > 0;
  });
}

Storage::Storage(const Settings& settings) : _uid(settings.Uid), _resizable(settings.Resizable) {
  Resize(settings.Size);
  if (settings.UnblockedCells == 0) return;
  for (int index = settings.UnblockedCells; index < Length(); ++index) _cells[index]->SetBlocked(true);
}

void Storage::Clear(bool hardReset) {
  for (const CellRef& cell : _cells)
    if (hardReset || cell->IsLostAtDeath()) cell->Reset();
}

void Storage::Resize(int size) {
  _cells.resize(std::max(size, 0));
  for (CellRef& cell : _cells)
    if (!cell) cell = std::make_shared<Cell>();
}

void Storage::ClearAfterCells(int after) {
  for (const CellRef& cell : _cells)
    if (cell->IsLostAtDeath() && --after < 0) cell->Reset();
}

int Storage::GetItemsQuantityInFirstFilledCells(int amountCells) const {
  int quantity = 0;
  for (const CellRef& cell : _cells)
    if (cell->IsLostAtDeath() && --amountCells >= 0) quantity += cell->Quantity();
  return quantity;
}

void SuperStorage::Add(std::shared_ptr<IStorage> storage) {
  if (storage.get() == this) throw std::invalid_argument("Circular dependency.");
  if (dynamic_cast<SuperStorage*>(storage.get()))
    throw std::invalid_argument("Do not put any SuperContainer into SuperContainers!");
  _containers.push_back(std::move(storage));
  Resize(0);
}

std::vector<std::string> SuperStorage::GetThingTypes() const {
  std::vector<std::string> uids;
  for (const auto& storage : _containers)
    for (const CellRef& cell : storage->Cells())
      if (cell->Thing()) uids.push_back(cell->Thing()->GetUid());
  return uids;
}

void SuperStorage::Clear(bool hardReset) {
  for (const auto& storage : _containers) storage->Clear(hardReset);
}

void SuperStorage::Fire() {
  for (const auto& storage : _containers) storage->Fire();
}

void SuperStorage::Resize(int) {
  _cells.clear();
  for (const auto& storage : _containers)
    _cells.insert(_cells.end(), storage->Cells().begin(), storage->Cells().end());
}

std::vector<engine::Signal<>*> SuperStorage::Signals() {
  std::vector<engine::Signal<>*> signals;
  for (const auto& storage : _containers)
    for (engine::Signal<>* signal : storage->Signals()) signals.push_back(signal);
  return signals;
}

}  // namespace game::items
