// A storage as a grid of cells whose items can be dragged from one to another: the display of windows that
// are like an inventory.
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

  /// Shows all cells of the storage. Without `withEmptyCells` shows only as many cells as aren't blocked.
  void Initialize(StorageRef storage, bool withEmptyCells);
  void Initialize(StorageRef storage, int length);
  /// Shows one more cell: a hidden one if there is any, else `existingCell`, which stands elsewhere in the
  /// window.
  void AddCell(UIDragItemCell& existingCell);
  void Refresh();

  void Listen(const OnCell& onClick, const OnCell& onDrag, UIDragItem* dragItem);
  void Unlisten();
  void SetVisible(bool visible);
  void SetCellsDown();  // makes the cells the last children of their parent
  void InjectCells();   // gives the cells with an item their services anew
  void HideDurability();

  const StorageRef& Storage() const { return _storage; }
  int Length() const { return _length; }

  std::vector<engine::Ref<UIDragItemCell>> Cells;  // also hidden cells, kept for later use

 private:
  UIDragItemCell* Create();

  engine::TemplateRef _prefab;
  engine::Ref<engine::Object> _place;  // the parent of the cells; by default this object
  FIELDS(UIDragContainerDisplay, _prefab, _place)

  StorageRef _storage;
  int _length = 0;  // how many cells are shown; 0: all
  engine::Container* _di = nullptr;
  core::StatisticsInc* _statisticsInc = nullptr;
};

/// Runs an action when an item is dropped on its object, but not on one of the cells there.
class ItemDropZone : public engine::Component, public IEndDrag {
 public:
  void Listen(ui::Action onDrop) { _onDrop = std::move(onDrop); }
  void Unlisten() { _onDrop = nullptr; }
  void EndDrag() override { ui::Do(_onDrop); }

 private:
  ui::Action _onDrop;
};

}  // namespace game::items
