#include "game/items/BackpackPanel.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {

COMPONENT(UIInventoryPanelWithPlayerBackpacks)

using ui::SceneObjectHelpers;

void UIInventoryPanelWithPlayerBackpacks::Listen(const OnCell& onInventory, const OnCell& onInventoryDrag,
                                                 ui::Action onBuy, ui::Action onBuyVideo,
                                                 UIDragItem* dragItem) {
  UIInventoryPanelExtendable::Listen(onInventory, onInventoryDrag, std::move(onBuy), std::move(onBuyVideo),
                                     dragItem);
  _onInventory = onInventory;
  _onInventoryDrag = onInventoryDrag;
  _dragItem = dragItem;
}

void UIInventoryPanelWithPlayerBackpacks::Unlisten() {
  UIInventoryPanelExtendable::Unlisten();
  _playerBackpack->Unlisten();
  for (const auto& display : _addInventoryDisplays) display->Unlisten();
  _extend->ExtendContainer->Unlisten();
  _extend->ExtendButton->Unlisten();
  _dublonShopButton->Unlisten();
}

void UIInventoryPanelWithPlayerBackpacks::RefreshBackpack(const StorageRef& backpack,
                                                          const StorageRef& extend,
                                                          const std::vector<StorageRef>& add) {
  SetVisibleBackpack(backpack != nullptr);
  if (backpack) Draw(*_playerBackpack, backpack, false);
  if (extend) Draw(*_extend->ExtendContainer, extend, true);
  for (size_t index = 0; index < std::min(add.size(), _addInventoryDisplays.size()); ++index)
    Draw(*_addInventoryDisplays[index], add[index], false);
}

void UIInventoryPanelWithPlayerBackpacks::Draw(UIDragContainerDisplay& display, const StorageRef& storage,
                                               bool withEmptyCells) {
  if (display.Storage() != storage) display.Initialize(storage, withEmptyCells);
  display.Refresh();
  display.Listen(_onInventory, _onInventoryDrag, _dragItem);
  InitializeInteractable(display);
  AddFlyFingerIfHasKeyCard(display);
}

void UIInventoryPanelWithPlayerBackpacks::ShowExtend(const IStorage* backpack, int sizeExtend,
                                                     int extendMax) {
  _extend->Show(backpack, sizeExtend > 0);
  _extend->ShowExtendButton(sizeExtend < extendMax, sizeExtend);
}

void UIInventoryPanelWithPlayerBackpacks::ActivateTab(int index) {
  SceneObjectHelpers::SetActive(_inventory, index == 0);
  SceneObjectHelpers::SetActive(_extend, index == 0);
  for (size_t add = 0; add < _addInventoryDisplays.size(); ++add)
    SceneObjectHelpers::SetActive(_addInventoryDisplays[add], static_cast<int>(add) + 1 == index);
}

}  // namespace game::items
