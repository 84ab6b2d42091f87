#include "game/items/PlainInventoryPanel.hpp"

#include "engine/scene/Describe.hpp"

namespace game::items {
namespace {

/// The name of a cell for lessons: its item, or its index when it is empty.
std::string NameOf(const UIDragItemCell& cell, size_t place) {
  return cell.IsItem() ? cell.Item()->GetUid() : std::to_string(place);
}

void SetLesson(const engine::Object& cell, const std::string& uid, const std::string& drag,
               engine::Object* to) {
  cell.Find<quests::InteractableComponent>()->SetComponentUid(uid);
  cell.Find<quests::InteractableComponentInventory>()->Set(drag, to);
}

}  // namespace

COMPONENT(UIInventoryPanel)

void UIInventoryPanel::Fill(UIDragContainerDisplay& display, const StorageRef& storage) {
  display.Initialize(storage, true);
  for (const auto& cell : display.Cells) {
    if (cell->Owner().Find<quests::InteractableComponent>()) continue;
    cell->Owner().Add<quests::InteractableComponent>();
    cell->Owner().Add<quests::InteractableComponentInventory>();
    engine::Inject(*_di, cell->Owner());
  }
  Refresh();
}

void UIInventoryPanel::Listen(const OnCell& onInventory, const OnCell& onInventoryDrag, const OnCell& onBelt,
                              const OnCell& onBeltDrag, const ui::Action& onUse, const ui::Action& onSplit,
                              const ui::Action& onRemove, UIDragItem* dragItem) {
  ListenTo(_inventory, onInventory, onInventoryDrag, dragItem);
  ListenTo(_belt, onBelt, onBeltDrag, dragItem);
  ListenTo(_use, onUse);
  ListenTo(_split, onSplit);
  ListenTo(_remove, onRemove);
}

void UIInventoryPanel::Refresh() {
  for (const auto& display : {_belt, _inventory})
    if (display->Storage()) display->Refresh();
  RefreshInteractable();
}

/// Names all cells for lessons, which lead from any cell to the second one of the belt.
void UIInventoryPanel::RefreshInteractable() {
  engine::Object* const hand = _belt->Cells.size() > 1 ? &_belt->Cells[1]->Owner() : nullptr;
  for (size_t place = 0; place < _inventory->Cells.size(); ++place) {
    const std::string uid = NameOf(*_inventory->Cells[place], place);
    SetLesson(_inventory->Cells[place]->Owner(), uid, "ToBelt" + uid, hand);
  }
  for (size_t place = 0; place < _belt->Cells.size(); ++place)
    SetLesson(_belt->Cells[place]->Owner(), NameOf(*_belt->Cells[place], place),
              "inventory" + std::to_string(place), hand);
}

void UIInventoryPanel::Deselect() {
  for (const auto& button : {_useButton, _splitButton, _removeButton}) button->SetDefault();
}

}  // namespace game::items
