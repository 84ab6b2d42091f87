// The panel that the inventory window always shows: everything the player carries.
#pragma once

#include "game/items/BackpackPanel.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/Panels.hpp"

namespace game::windows {
class BankManager;
}

namespace game::items {

class DragInventoryManagerExtendable : public windows::IInventory {
 public:
  DragInventoryManagerExtendable(UIInventoryPanelWithPlayerBackpacks& view,
                                 ContainersFactory& containersFactory, SelectionManager& selection,
                                 UIDragItem& dragItem, core::Consume& onConsume,
                                 const ExtendableBackpackSettings& settings,
                                 PlayerBackpacksManager& playerBackpacksManager,
                                 map::PlayerPositionManager& playerPositionManager,
                                 player::ActionWithItemsManager& actionWithItemsManager,
                                 InventoryTabSwitcherManager& tabSwitcherManager, AddInventory& addInventory,
                                 core::StatisticsInc& statisticsInc, InventoryTabChange& inventoryTabChange,
                                 ui::WindowsController& windows, core::InventoryNext& inventoryNext);

  std::string Uid() const override { return "DragInventoryExtendable"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;
  void Refresh();

  /// Greys out everything else that lies in the pockets.
  void SetAvailableItems(const std::vector<const Item*>& things);
  void ResetAvailable() override;
  /// What helps against hunger or thirst blinks, until something is eaten or drunk.
  void Blink(const std::string& statusUid);
  void ResetBlink();

 private:
  void OnInventoryClick(int index, const std::shared_ptr<IStorage>& storage);
  void OnInventoryDrag(int index, const std::shared_ptr<IStorage>& storage);
  void OnTabChange(int index);
  void OnBank();
  void OnExtendQuestion();
  void OnExtend();
  void OnConsume(const Item&) { ResetBlink(); }
  void Next();
  void Register(const std::shared_ptr<IStorage>& storage);

  engine::Ref<UIInventoryPanelWithPlayerBackpacks> _view;
  ContainersFactory& _containersFactory;
  const std::shared_ptr<IStorage> _inventory;  // the pockets
  SelectionManager& _selection;
  engine::Ref<UIDragItem> _dragItem;
  core::Consume& _onConsume;
  const ExtendableBackpackSettings& _settings;
  PlayerBackpacksManager& _playerBackpacksManager;
  map::PlayerPositionManager& _playerPositionManager;
  player::ActionWithItemsManager& _actionWithItemsManager;
  InventoryTabSwitcherManager& _tabSwitcherManager;
  AddInventory& _addInventory;
  core::StatisticsInc& _statisticsInc;
  ui::WindowsController& _windows;
  std::string _statusUid;  // whose remedies blink
  bool _isListen = false;
};

}  // namespace game::items
