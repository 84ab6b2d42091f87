// A storage as a grid of cells whose items can be dragged from one to another: the display of every window
// that is like an inventory.
#pragma once

#include "engine/scene/Template.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/DragItemCell.hpp"

namespace game::items {

class UIDragContainerDisplay : public engine::Component {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  using OnCell = UIDragItemCell::OnCell;

  void Inject(engine::Container& di, core::StatisticsInc& statisticsInc);

  /// Without empty cells it shows as many as the storage has that aren't blocked.
  void Initialize(StorageRef storage, bool withEmptyCells);
  void Initialize(StorageRef storage, int length);
  /// One more cell, which stands elsewhere in the window.
  void AddCell(UIDragItemCell& existingCell);
  void Refresh();

  void Listen(const OnCell& onClick, const OnCell& onDrag, UIDragItem* dragItem);
  void Unlisten();
  void SetVisible(bool visible);
  void SetCellsDown();  // behind everything else that stands beside them
  void InjectCells();   // anew, those with an item
  void HideDurability();

  const StorageRef& Storage() const { return _storage; }
  int Length() const { return _length; }

  std::vector<engine::Ref<UIDragItemCell>> Cells;  // also those that wait for their next use

 private:
  UIDragItemCell* Create();

  engine::TemplateRef _prefab;
  engine::Ref<engine::Object> _place;  // where the cells stand; on its own object unless told otherwise
  FIELDS(UIDragContainerDisplay, _prefab, _place)

  StorageRef _storage;
  int _length = 0;  // 0 shows all there are
  engine::Container* _di = nullptr;
  core::StatisticsInc* _statisticsInc = nullptr;
};

/// Runs something when a cell is dropped on it, beside the cells that it may have.
class ItemDropZone : public engine::Component, public IEndDrag {
 public:
  void Listen(ui::Action onDrop) { _onDrop = std::move(onDrop); }
  void Unlisten() { _onDrop = nullptr; }
  void EndDrag() override { ui::Do(_onDrop); }

 private:
  ui::Action _onDrop;
};

}  // namespace game::items
