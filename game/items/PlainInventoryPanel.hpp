// Pockets and belt with three buttons below them. Lessons find a cell by its item, or by its index when the
// cell is empty. Nothing in the game shows this panel at present.
#pragma once

#include "game/items/DragDisplay.hpp"
#include "game/quests/Interactable.hpp"

namespace game::items {

class UIInventoryPanel : public ui::AbstractPanel {
 public:
  using StorageRef = UIDragContainerDisplay::StorageRef;
  using OnCell = UIDragContainerDisplay::OnCell;

  void Inject(engine::Container& di) { _di = &di; }

  void SetInventory(const StorageRef& storage) { Fill(*_inventory, storage); }
  void SetBelt(const StorageRef& storage) { Fill(*_belt, storage); }
  void Listen(const OnCell& onInventory, const OnCell& onInventoryDrag, const OnCell& onBelt,
              const OnCell& onBeltDrag, const ui::Action& onUse, const ui::Action& onSplit,
              const ui::Action& onRemove, UIDragItem* dragItem);
  void Refresh();
  void RefreshInteractable();

  void SetDublon(int count) { _dublon->SetText(std::to_string(count)); }
  // Each highlights a button while `actual`.
  void SetUse(bool actual) { Highlight(*_useButton, actual); }
  void SetSplit(bool actual) { Highlight(*_splitButton, actual); }
  void SetRemove(bool actual) { Highlight(*_removeButton, actual); }
  void Deselect();
  void SetBlink(bool cond, int index) { _inventory->Cells.at(index)->SetBlink(cond); }
  void ShowInventoryFull(bool cond) { _inventoryFull->Owner().SetActive(cond); }
  bool IsActive() const { return Owner().IsActive(); }

 private:
  static void Highlight(ui::UIElementHighlight& button, bool on) {
    on ? button.SetHighlight() : button.SetDefault();
  }
  void Fill(UIDragContainerDisplay& display, const StorageRef& storage);

  engine::Ref<UIDragContainerDisplay> _inventory, _belt;
  engine::Ref<engine::Label> _dublon, _inventoryFull;
  engine::Ref<ui::UISimpleButton> _use, _split, _remove;
  engine::Ref<ui::UIElementHighlight> _useButton, _splitButton, _removeButton;
  FIELDS(UIInventoryPanel, _inventory, _belt, _dublon, _inventoryFull, _use, _split, _remove, _useButton,
         _splitButton, _removeButton)

  engine::Container* _di = nullptr;
};

}  // namespace game::items
