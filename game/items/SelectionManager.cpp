#include "game/items/SelectionManager.hpp"

#include "engine/base/Text.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/items/Consumator.hpp"
#include "game/items/InstantEffects.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::items {
namespace {

bool IsWorn(const IStorage& storage) { return storage.Uid() == "Belt" || storage.Uid() == "Equipment"; }

bool IsCarried(const IStorage& storage) {
  const std::string uid = storage.Uid();
  const bool isBought = uid == "Extend" || uid.starts_with("AddInventory");
  return IsWorn(storage) || isBought || engine::Contains(uid, "Backpack");
}

}  // namespace

SelectionManager::SelectionManager() {
  engine::Bound<core::ItemCrafted>().Listen(this, &SelectionManager::Refresh);
  engine::Bound<RemoveItemsSuccess>().Listen(this, &SelectionManager::OnItemsRemoved);
  engine::Bound<core::PutInBelt>().Listen(this, &SelectionManager::OnPut);
}

void SelectionManager::Register(const std::vector<StorageRef>& storages) {
  for (const StorageRef& storage : storages) _containers.push_back(_factory.Cell(storage));
}

void SelectionManager::Unregister(const std::vector<StorageRef>& storages) {
  for (const StorageRef& storage : storages) {
    const ContainerRef container = Get(*storage);
    if (!container) continue;
    container->Deselect();
    _containers.erase(std::find(_containers.begin(), _containers.end(), container));
  }
}

auto SelectionManager::Find(const std::string& storageUid) const -> ContainerRef {
  for (const ContainerRef& container : _containers)
    if (container->Storage->Uid() == storageUid) return container;
  return nullptr;
}

bool SelectionManager::Allows(int index, CellContainer& container) const {
  return _filters.Allow(Selected.get(), index, container);
}

bool SelectionManager::AllowsPut(Cell& cell, int index, CellContainer& container) const {
  return _putFilters.Allow({cell, GetIndex(), *SelectedContainer, index, container});
}

/// Selects the cell, and takes the marks off all others, such as that of the item in the player's hand.
bool SelectionManager::Mark(int index, const ContainerRef& container) {
  if (!container->Check(index)) return false;
  for (const ContainerRef& each : _containers) each->Deselect();
  Selected = container->Storage->Cells()[index];
  SelectedContainer = container;
  container->Select(index);
  return true;
}

bool SelectionManager::OnClick(int index, const IStorage& storage) {
  const ContainerRef container = Get(storage);
  if (!container || IsLocked) return false;
  if (Selected) Deselect();
  Mark(index, container);
  _redraw.Fire();
  return true;
}

bool SelectionManager::OnDrag(int index, const IStorage& storage) {
  const ContainerRef container = Get(storage);
  if (!container || IsLocked) return false;
  const bool isAllowed = Allows(index, *container);
  container->Deselect();
  if (isAllowed && !Selected) {
    _redraw.Fire();
    return true;
  }
  const CellRef target = container->Check(index) ? container->Storage->Cells()[index] : nullptr;
  const bool isPut = isAllowed && target && !target->IsBlocked() && AllowsPut(*target, index, *container);
  if (isPut) {
    const ContainerRef from = SelectedContainer;
    MoveTo(index, *container);
    from->Storage->Fire();
  }
  Deselect();
  return isPut;
}

void SelectionManager::MoveTo(int index, CellContainer& container) {
  core::AudioPlayer::PlayInScene(core::SoundType::Move);
  const auto release = [this](Cell& cell, const IStorage& from) {
    return _instantEffects.Apply(cell, from.Name.empty() ? from.Uid() : from.Name);
  };
  if (&container == SelectedContainer.get()) {
    if (Selected->Contains("Dublon")) return;
  } else {
    if (release(*Selected, *SelectedContainer->Storage)) return;
    release(*container.Storage->Cells()[index], *container.Storage);
  }
  container.SwapOrCombine(index, *Selected, *SelectedContainer);
}

void SelectionManager::QuickTransfer(int index, const IStorage& storage) {
  const ContainerRef from = Get(storage);
  if (!from || !from->Check(index)) return;
  const Item* const item = from->Storage->Cells()[index]->Thing();
  if (!item || (IsWorn(storage) && item->Kind == ThingClass::Backpack)) return;
  const std::vector<ContainerRef> targets = _containers;  // a copy: a diary page closes the window
  for (const bool onStacks : {true, false})
    for (const ContainerRef& target : targets)
      if (IsCarried(*target->Storage) != IsCarried(storage) && !IsWorn(*target->Storage))
        SendTo(target, index, from, onStacks);
}

void SelectionManager::SendTo(const ContainerRef& target, int index, const ContainerRef& from,
                              bool onStacks) {
  const Cell& sent = *from->Storage->Cells()[index];
  for (int place = 0; sent.Thing() && place < target->Storage->Length(); ++place) {
    const Cell& there = *target->Storage->Cells()[place];
    const int room = std::min(there.StackSize(), sent.Thing()->StackSize) - there.Quantity();
    const bool hasRoom = onStacks ? there.Thing() == sent.Thing() && room > 0 : there.IsEmpty();
    if (hasRoom && OnClick(index, *from->Storage)) OnDrag(place, *target->Storage);
  }
}

void SelectionManager::Deselect() {
  Selected = nullptr;
  if (const ContainerRef container = std::exchange(SelectedContainer, nullptr)) container->Deselect();
  Refresh();
}

void SelectionManager::Refresh() {
  for (const ContainerRef& container : _containers) container->Deselect();
  _redraw.Fire();
}

void SelectionManager::OnPut(int from, StorageRef fromStorage, int to, StorageRef toStorage) {
  Register({fromStorage, toStorage});
  if (Mark(from, Get(*fromStorage))) OnDrag(to, *toStorage);
  Unregister({fromStorage, toStorage});
}

Cell* SelectionManager::GetSelected() {
  if (Selected) return Selected.get();
  for (const ContainerRef& container : _containers) {
    SelectedContainer = container;
    if (Cell* const cell = container->Selected()) return cell;
  }
  return nullptr;
}

int SelectionManager::GetIndex() const {
  return Selected && SelectedContainer ? SelectedContainer->GetIndex(*Selected) : -1;
}

int SelectionManager::GetSelectedIndex() const {
  const Cell* const marked = SelectedContainer ? SelectedContainer->Storage->Selected() : nullptr;
  return marked ? SelectedContainer->GetIndex(*marked) : -1;
}

bool SelectionManager::IsSelectedDesctructable() {
  const Cell* const cell = GetSelected();
  return cell && cell->Thing() && cell->Thing()->IsDesctructable;
}

void SelectionManager::OnConsume() {
  Cell* const cell = GetSelected();
  if (!cell) return;
  const ContainerRef container = SelectedContainer;  // a copy: a window that opens or closes deselects
  const Item* const item = cell->Thing();
  const int index = container->GetIndex(*cell);
  _consumator.Consume(*cell, container->Storage->Uid(), index);
  container->Storage->Fire();
  Refresh();
  if (item && Selected && Selected->Thing() == item) Select(index, *container->Storage);  // rest of the stack
}

void SelectionManager::OnUseSkin() {
  Cell* const cell = GetSelected();
  if (!cell || !cell->Thing() || cell->Thing()->Kind != ThingClass::Skin) return;
  const ContainerRef container = SelectedContainer;
  _addItemGroup.Fire({.Items = AlreadyCounted({{cell->Thing()->GetUid(), 1}}), .NoMessageOnScreen = true});
  cell->Reset();
  container->Storage->Fire();
  Refresh();
}

void SelectionManager::OnSplit() {
  if (IsLocked) return;
  if (Cell* const cell = GetSelected(); cell && cell->Quantity() > 1) {
    const int index = SelectedContainer->GetIndex(*cell);
    Selected = SelectedContainer->Storage->Cells()[index];  // filters ask for the index of `Selected`
    if (!Allows(index, *SelectedContainer)) return Deselect();
    if (Cell* const place = PlaceForHalf(*cell)) {
      const int half = std::min(cell->Quantity() / 2, cell->Thing()->StackSize);
      place->Put(*cell->Thing(), half);
      cell->Remove(half);
    }
  }
  Refresh();
}

/// The last empty cell that may take half of the stack.
Cell* SelectionManager::PlaceForHalf(Cell& whole) const {
  Cell* place = nullptr;
  for (const ContainerRef& container : _containers)
    for (int index = 0; index < container->Storage->Length(); ++index) {
      Cell& cell = *container->Storage->Cells()[index];
      const bool hasRoom = cell.IsEmpty() && whole.Quantity() / 2 <= cell.StackSize();
      if (hasRoom && AllowsPut(whole, index, *container)) place = &cell;
    }
  return place;
}

void SelectionManager::OnRemove() {
  if (IsLocked) return;
  if (IsSelectedDesctructable()) {
    GetSelected()->Reset();
    SelectedContainer->Storage->Fire();
  }
  Refresh();
}

}  // namespace game::items
