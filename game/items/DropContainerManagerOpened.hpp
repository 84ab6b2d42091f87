// An open box beside the inventory: things are dragged or taken all at once, and can be doubled for a film.
// Some have a second compartment that opens for a price.
#pragma once

#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/windows/CheckTakeFromDropContainer.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainerPanel.hpp"

namespace game::world {
class LockpickShopWindowManager;
}

namespace game::items {

class DropContainerManagerOpened : public windows::IBackpack {
 public:
  /// Something had to stay behind for want of room, until the player leaves the island.
  static inline engine::Lasting<bool> NoSpaceWasInDrop{false};
  static constexpr int MAX_CELL_ON_SCREEN = 20, CELLS_IN_LINE = 5;
  /// How far the cells move up so that the last ones can be seen.
  static float ScoreDelta(int cells);

  DropContainerManagerOpened(
      world::UIDropContainerPanel& view, world::DropContainerManager& containerManager,
      ui::LocalizationManager& localization, core::DublonSignals& dublonSignals,
      core::StatisticsInc& statisticsInc, core::StatisticsAdd& statisticsAdd,
      core::ScreenStateChange& stateChange, store::AdvertiseShow& advertise, core::AddItemGroup& addItemGroup,
      UIDragItem& dragItem, SelectionManager& selection, const Items& items, core::OnBack& onBack,
      player::DropFromPlayerManager& dropFromPlayerManager, InventoryInfoManagerNEW& inventoryManager,
      PlayerBackpacksManager& playerBackpacksManager, story::DiaryManager& diaryManager,
      windows::CheckTakeFromDropContainer& checkTakeFromDropContainer, shop::TryRemoveItems& tryRemoveItems,
      core::RemoveItem& removeItem, ui::WindowsController& windows,
      analytics::CheckInventoryForGetItemsAnalytic& itemsAnalytic);

  std::string Uid() const override { return "DropContainer"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Unlisten() override;

 private:
  using StorageRef = std::shared_ptr<IStorage>;
  using Quantities = windows::CheckTakeFromDropContainer::Quantities;

  world::Container& Current() const { return *_current; }
  IStorage& Main() const { return *_current->ItemsToDrop; }
  world::Container::DoubleBottom* Bottom() const { return _current->AddDrop ? &*_current->AddDrop : nullptr; }

  void Refresh();
  void WithdrawDoubleIfEmpty();
  std::string Header() const;
  void ListenView();
  void RefreshDownUpButtons();
  void Scroll(bool down);

  bool Filter(const Cell* selected, int index, CellContainer& container);
  bool PutFilter(const SelectionManager::PutFilterData& data);
  bool IsPutIn(const IStorage& from, const IStorage& to) const;
  bool TakeDiary(Cell& cell);

  void OnTakeAll();
  void TakeAll(const StorageRef& storage, ui::Action onEnough);
  void TakeOff(IStorage& storage, const ItemsForAdd& placed);
  void OnMainTaken(bool hasSkin);

  void OnDouble();
  void Double();
  void ShowVideo(const std::string& place, ui::Action onSuccess);
  void ShowDoubleBottomPanel();
  void FillDoubleBottomPanel();
  void OnVideo();
  void OnLockpicks();
  void OpenDoubleBottom();
  void OnGiveAndClose();

  void CloseWindow();
  void BeforeCloseWindow();
  void CheckDifference();
  Quantities Carried() const;

  engine::Ref<world::UIDropContainerPanel> _view;
  world::DropContainerManager& _containerManager;
  ui::LocalizationManager& _localization;
  core::DublonSignals& _dublonSignals;
  core::StatisticsInc& _statisticsInc;
  core::StatisticsAdd& _statisticsAdd;
  core::ScreenStateChange& _stateChange;
  store::AdvertiseShow& _advertise;
  core::AddItemGroup& _addItemGroup;
  engine::Ref<UIDragItem> _dragItem;
  SelectionManager& _selection;
  const Items& _items;
  core::OnBack& _onBack;
  player::DropFromPlayerManager& _dropFromPlayerManager;
  InventoryInfoManagerNEW& _inventoryManager;
  PlayerBackpacksManager& _playerBackpacksManager;
  story::DiaryManager& _diaryManager;
  windows::CheckTakeFromDropContainer& _checkTakeFromDropContainer;
  shop::TryRemoveItems& _tryRemoveItems;
  core::RemoveItem& _removeItem;
  ui::WindowsController& _windows;
  analytics::CheckInventoryForGetItemsAnalytic& _itemsAnalytic;

  std::shared_ptr<world::Container> _current;
  Quantities _startItems;  // what the player carried when it was opened
  bool _isCloseByTakeAll = false, _isListDowned = false;
};

}  // namespace game::items
