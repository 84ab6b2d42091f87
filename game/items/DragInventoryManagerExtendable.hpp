// The panel that the inventory window always shows: the pockets, the worn backpack and bought inventories.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/SharedValues.hpp"
#include "game/items/BackpackExtender.hpp"
#include "game/items/BackpackPanel.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Panels.hpp"

namespace game::windows {
class BankManager;
}

namespace game::items {

class DragInventoryManagerExtendable
    : public ui::AbstractPanelManager<UIInventoryPanelWithPlayerBackpacks, ui::IInventory> {
 public:
  DragInventoryManagerExtendable();

  std::string Uid() const override { return "DragInventoryExtendable"; }
  void Listen() override;
  void Unlisten() override;
  void Refresh();
  std::shared_ptr<IStorage> Inventory() { return _playerBackpacksManager.GetLargeBackpack()->Storage; }

  /// Greys out all things in the pockets but these.
  void SetAvailableItems(const std::vector<const Item*>& things);
  void ResetAvailable() override;
  /// Lets the items blink that help against "Hunger" or "Thirst", until the player consumes something.
  void Blink(const std::string& statusUid);
  void ResetBlink();

  // Shows a film that pays for one more cell.
  void OnYes();
  void OnBuyVideoImmediately() { OnYes(); }

 private:
  using Storages = std::vector<std::shared_ptr<IStorage>>;

  void OnInventoryClick(int index, const std::shared_ptr<IStorage>& storage);
  void OnInventoryDrag(int index, const std::shared_ptr<IStorage>& storage);
  void OnTabChange(int index);
  void OnExtendQuestion();
  void OnExtend();
  void OnVideoSucces(store::AdvertiseShow::Result result);
  void OnConsume(const Item&) { ResetBlink(); }
  void Next();

  ContainersFactory& _containersFactory = engine::Bound();
  const std::shared_ptr<IStorage> _inventory;  // the pockets
  SelectionManager& _selection = engine::Bound();
  engine::Ref<UIDragItem> _dragItem = engine::Bound();
  core::Consume& _onConsume = engine::Bound();
  const ExtendableBackpackSettings& _settings = engine::Bound();
  BackpackExtender& _backpackExtender = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  player::ActionWithItemsManager& _actionWithItemsManager = engine::Bound();
  InventoryTabSwitcherManager& _tabSwitcherManager = engine::Bound();
  AddInventory& _addInventory = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  Storages _registered;    // storages that can be selected, the pockets first
  std::string _statusUid;  // the vital whose remedies blink
  bool _isListen = false;
};

}  // namespace game::items
