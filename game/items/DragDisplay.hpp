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

/// Runs something when a cell of an inventory is dropped on it.
class ItemDropZone : public engine::Component {
 public:
  static constexpr const char *CELL_NAME = "Inventory_Cell(Clone)", *DROP_ZONE_NAME = "ItemDropZone";

  void Listen(ui::Action onDrop) { OnDrop = std::move(onDrop); }
  void Unlisten() { OnDrop = nullptr; }

 private:
  void OnDragBegin(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;

  ui::Action OnDrop;
  bool _isDrag = false;
};

}  // namespace game::items
