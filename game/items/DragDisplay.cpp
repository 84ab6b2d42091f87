#include "game/items/DragDisplay.hpp"

#include "engine/scene/Describe.hpp"
#include "game/items/ItemCell.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {

COMPONENT(UIDragContainerDisplay)
COMPONENT(ItemDropZone)

void UIDragContainerDisplay::Inject(engine::Container& di, core::StatisticsInc& statisticsInc) {
  _di = &di;
  _statisticsInc = &statisticsInc;
}

void UIDragContainerDisplay::Initialize(StorageRef storage, bool withEmptyCells) {
  if (!storage) return;
  const auto& cells = storage->Cells();
  const auto isOpen = [](const CellRef& cell) { return !cell->IsBlocked(); };
  const auto length = withEmptyCells ? storage->Length()
                                     : static_cast<int>(std::count_if(cells.begin(), cells.end(), isOpen));
  Initialize(std::move(storage), length);
  _length = length;
}

void UIDragContainerDisplay::Initialize(StorageRef storage, int length) {
  if (!storage) return;
  _storage = std::move(storage);
  _length = 0;
  ShowCells(Cells, length, [this] { return Create(); });
}

UIDragItemCell* UIDragContainerDisplay::Create() {
  engine::Object* const prefab = _prefab.Get();
  if (!prefab) {
    engine::LogError("[UIDragContainerDisplay] on " + ui::TransformHelpers::PathOf(Owner()) +
                     " UIDragItemCell template is missing");
    return nullptr;
  }
  engine::Object& made = engine::Instantiate(*_di, *prefab, _place ? &*_place : &Owner());
  made.FindOrAdd<CraftObjectDescription>();
  return made.Find<UIDragItemCell>();
}

void UIDragContainerDisplay::AddCell(UIDragItemCell& existingCell) {
  auto cell = std::find_if(Cells.begin(), Cells.end(),
                           [](const auto& each) { return each && !each->Owner().IsActiveItself(); });
  if (cell == Cells.end()) {
    existingCell.Owner().FindOrAdd<CraftObjectDescription>();
    engine::Inject(*_di, existingCell.Owner());
    cell = Cells.emplace(Cells.end(), existingCell);
  }
  (*cell)->Clear();
  (*cell)->Owner().SetActive(true);
}

void UIDragContainerDisplay::Refresh() {
  if (_length == 0) _length = static_cast<int>(Cells.size());
  for (int index = 0; index < static_cast<int>(Cells.size()); ++index) {
    if (!Cells[index]) continue;
    UIDragItemCell& shown = *Cells[index];
    if (index >= _length || index >= _storage->Length()) {
      shown.Owner().SetActive(false);
      continue;
    }
    const CellRef& cell = _storage->Cells()[index];
    shown.ShowBlocked(cell->IsBlocked());
    if (cell->Thing()) {
      shown.Set(cell);
      shown.SetBackground(cell->Thing()->BackgroundIcon);
      cell->Selected ? shown.Select() : shown.Deselect();
    } else {
      shown.Clear();
      shown.ClearBackground();
    }
    shown.SetObjectDescription();
    if (!cell->Thing() || !cell->Selected) continue;
    _statisticsInc->Fire("item.select");
    _statisticsInc->Fire("item.select." + cell->Thing()->GetUid());
  }
}

void UIDragContainerDisplay::Listen(const OnCell& onClick, const OnCell& onDrag, UIDragItem* dragItem) {
  for (size_t index = 0; index < Cells.size(); ++index)
    if (Cells[index]) Cells[index]->Listen(static_cast<int>(index), onClick, onDrag, dragItem, _storage);
}
void UIDragContainerDisplay::Unlisten() {
  for (const auto& cell : Cells)
    if (cell) cell->Unlisten();
}
void UIDragContainerDisplay::SetVisible(bool visible) {
  for (const auto& cell : Cells) ui::SceneObjectHelpers::SetActive(cell, visible);
}
void UIDragContainerDisplay::SetCellsDown() {
  for (const auto& cell : Cells)
    if (cell) cell->Owner().MoveToLast();
}
void UIDragContainerDisplay::InjectCells() {
  for (const auto& cell : Cells)
    if (cell && cell->IsItem()) engine::Inject(*_di, cell->Owner());
}
void UIDragContainerDisplay::HideDurability() {
  for (const auto& cell : Cells)
    if (cell) cell->SetHealthActive(false);
}

}  // namespace game::items
