// The player's own cells in the inventory window: the pockets, a row that is opened cell by cell, the worn
// backpack, and the inventories behind the other tabs.
#pragma once

#include "game/items/ExtendView.hpp"
#include "game/items/InventoryPanel.hpp"
#include "game/items/InventoryTabs.hpp"
#include "game/player/ActionWithItemsManager.hpp"

namespace game::items {

class UIInventoryPanelWithPlayerBackpacks : public UIInventoryPanelExtendable {
 public:
  using StorageRef = std::shared_ptr<IStorage>;

  void Listen(const OnCell& onInventory, const OnCell& onInventoryDrag, ui::Action onBuy,
              ui::Action onBuyVideo, UIDragItem* dragItem) override;
  void Unlisten() override;

  /// Draws these storages, and leaves out those that are null.
  void RefreshBackpack(const StorageRef& backpack, const StorageRef& extend,
                       const std::vector<StorageRef>& add);
  void SetBackpack(const StorageRef& backpack, const StorageRef& extend) {
    RefreshBackpack(backpack, extend, {});
  }
  void ShowExtend(const IStorage* backpack, int sizeExtend, int extendMax);
  void ListenBank(ui::Action onDublonBank) { _dublonShopButton->Listen(std::move(onDublonBank)); }
  void EnableBank(bool isEnable) { _dublonShopButton->SetBlockedWithChangeTransparency(!isEnable); }
  void ListenExtendButton(ui::Action onExtend) { _extend->ExtendButton->Listen(std::move(onExtend)); }
  void ActivateTab(int index);
  void SetVisibleBackpack(bool visible) { _playerBackpack->SetVisible(visible); }
  glm::vec2 GetBackpackCellPosition(int index) const { return _playerBackpack->Cells.at(index)->RightEdge(); }

  engine::Ref<player::ActionWithItemsView> ActionWithItemsView;
  engine::Ref<items::InventoryTabSwitcherView> InventoryTabSwitcherView;

 private:
  void Draw(UIDragContainerDisplay& display, const StorageRef& storage, bool withEmptyCells);

  engine::Ref<UIDragContainerDisplay> _playerBackpack;
  std::vector<engine::Ref<UIDragContainerDisplay>> _addInventoryDisplays;
  engine::Ref<ExtendView> _extend;
  engine::Ref<ui::UISimpleButton> _dublonShopButton;
  FIELDS_AFTER(UIInventoryPanelExtendable, UIInventoryPanelWithPlayerBackpacks, ActionWithItemsView,
               InventoryTabSwitcherView, _playerBackpack, _addInventoryDisplays, _extend, _dublonShopButton)

  OnCell _onInventory, _onInventoryDrag;
  engine::Ref<UIDragItem> _dragItem;
};

}  // namespace game::items
