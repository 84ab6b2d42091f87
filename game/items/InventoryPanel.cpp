#include "game/items/InventoryPanel.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {

COMPONENT(NewInventorySizeFitter)
COMPONENT(UIInventoryPanelExtendable)

engine::Routine NewInventorySizeFitter::Fit(float delta) {
  co_await engine::EndOfFrame{};
  _transform->SetHeight(_baseTransform->Height() + delta);
}

void UIInventoryPanelExtendable::SetInventory(UIDragContainerDisplay::StorageRef storage) {
  _inventory->Initialize(std::move(storage), true);
}

void UIInventoryPanelExtendable::Listen(const OnCell& onInventory, const OnCell& onInventoryDrag,
                                        ui::Action onBuy, ui::Action onBuyVideo, UIDragItem* dragItem) {
  _inventory->Listen(onInventory, onInventoryDrag, dragItem);
  if (_buyCells) _buyCells->Listen(std::move(onBuy));
  if (_buyVideo) _buyVideo->Listen(std::move(onBuyVideo));
}

void UIInventoryPanelExtendable::Unlisten() {
  _inventory->Unlisten();
  if (_buyCells) _buyCells->Unlisten();
  if (_buyVideo) _buyVideo->Unlisten();
}

void UIInventoryPanelExtendable::Refresh() {
  _inventory->Refresh();
  RefreshInteractable(*_inventory);
  AddFlyFingerIfHasKeyCard(*_inventory);
}

void UIInventoryPanelExtendable::Refresh(UIDragContainerDisplay::StorageRef storage, int cost) {
  SetInventory(std::move(storage));
  if (_cost) _cost->SetText(std::to_string(cost));
  InitializeInteractable(*_inventory);
}

void UIInventoryPanelExtendable::SetButtonVisible(bool buy, bool videoBuy, float extendSize) {
  if (!_buyCells || !_buyVideo) return;
  ui::SceneObjectHelpers::SetActive(_buyCells, buy);
  ui::SceneObjectHelpers::SetActive(_buyVideo, videoBuy);
  ui::SceneObjectHelpers::SetActive(_line, buy || videoBuy);
  if (_fitter) _fitter->Refresh(buy || videoBuy ? extendSize : 0);
}

void UIInventoryPanelExtendable::SetBlink(bool cond, int index) {
  _inventory->Cells.at(index)->SetBlink(cond);
}

void UIInventoryPanelExtendable::InitializeInteractable(const UIDragContainerDisplay& display) {
  for (const auto& cell : display.Cells) {
    if (!cell || cell->Owner().Find<quests::InteractableComponent>()) continue;
    engine::Object& object = cell->Owner();
    object.Add<quests::InteractableComponent>().SetWithShadow(true);
    object.Add<quests::InteractableComponentInventory>();
    engine::Inject(*_di, object);
  }
  RefreshInteractable(display);
}

void UIInventoryPanelExtendable::RefreshInteractable(const UIDragContainerDisplay& display) {
  const auto& storage = display.Storage();
  if (!storage) return;
  for (size_t index = 0; index < std::min(display.Cells.size(), storage->Cells().size()); ++index) {
    if (!display.Cells[index]) continue;
    const engine::Object& object = display.Cells[index]->Owner();
    const Item* const item = storage->Cells()[index]->Thing();
    const std::string uid = "Backpack." + (item ? item->GetUid() : std::to_string(index));
    if (auto* const target = object.Find<quests::InteractableComponent>()) target->SetComponentUid(uid);
    if (auto* const target = object.Find<quests::InteractableComponentInventory>()) target->Set(uid, nullptr);
  }
}

void UIInventoryPanelExtendable::AddFlyFingerIfHasKeyCard(const UIDragContainerDisplay& display) {
  for (const auto& cell : display.Cells) {
    if (!cell || !cell->IsEnabled()) continue;
    auto* const finger = cell->Owner().Find<quests::FlyingFingerComponent>();
    const bool isKeyCard = cell->IsItem() && cell->Item()->GetUid() == "KeyCard";
    if (isKeyCard && !finger) cell->Owner().Add<quests::FlyingFingerComponent>().Set("MoveKeyCard", 1);
    if (!isKeyCard && finger) finger->Destroy();
  }
}

}  // namespace game::items
