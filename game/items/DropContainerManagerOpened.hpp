// An open box beside the inventory. The player drags things out or takes them all at once, and can double
// them for a film or dublons.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/CheckTakeFromDropContainer.hpp"
#include "game/items/DoubleBottomManager.hpp"
#include "game/items/DropContainerPanel.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::items {

class DropContainerManagerOpened : public ui::AbstractPanelManager<UIDropContainerPanel, ui::IBackpack> {
 public:
  /// True once something had to stay in a box for lack of room, until the player leaves the island.
  static inline engine::OfScene<bool> NoSpaceWasInDrop{false};
  static constexpr int MAX_CELL_ON_SCREEN = 20, CELLS_IN_LINE = 5;
  /// How far the cells move up so that the last ones can be seen.
  static float ScoreDelta(int cells);

  std::string Uid() const override { return "DropContainer"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Unlisten() override;
  void OnClosed() override;

 private:
  using StorageRef = std::shared_ptr<IStorage>;
  using Quantities = CheckTakeFromDropContainer::Quantities;

  world::Container& Current() const { return *_current; }
  IStorage& Main() const { return *_current->ItemsToDrop; }
  world::Container::DoubleBottom* Bottom() const { return _current->AddDrop ? &*_current->AddDrop : nullptr; }

  void Refresh();
  void WithdrawDoubleIfVain();
  std::string Header() const;
  void ListenView();
  void RefreshDownUpButtons();
  void Scroll(bool down);

  bool Filter(const Cell* selected, int index, CellContainer& container);
  bool PutFilter(const SelectionManager::PutFilterData& data);
  /// Whether the storage is one of the two compartments of the box.
  bool IsOfBox(const IStorage& storage) const;
  bool TakeDiary(Cell& cell);

  void OnTakeAll();
  void TakeAll(const StorageRef& storage, ui::Action onEnough);
  void TakeOff(IStorage& storage, const ItemsForAdd& placed);
  void OnMainTaken(bool hasSkin);

  void OnDouble();
  void Double();
  void OnGiveAndClose();

  void CloseWindow();
  void BeforeCloseWindow();
  void CheckDifference();
  Quantities Carried() const;
  Quantities Held() const;
  void CountTaken();

  world::DropContainerManager& _containerManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ScreenStateChange& _stateChange = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  engine::Ref<UIDragItem> _dragItem = engine::Bound();
  SelectionManager& _selection = engine::Bound();
  const Items& _items = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  InventoryInfoManagerNEW& _inventoryManager = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  story::DiaryManager& _diaryManager = engine::Bound();
  CheckTakeFromDropContainer& _checkTakeFromDropContainer = engine::Bound();
  analytics::CheckInventoryForGetItemsAnalytic& _itemsAnalytic = engine::Bound();

  DoubleBottomManager _doubleBottom;
  std::shared_ptr<world::Container> _current;
  Quantities _startItems;  // what the player carried when the box was opened
  Quantities _held;        // what lay in the box at the last `CountTaken`
  bool _isCloseByTakeAll = false, _isListDowned = false;
};

}  // namespace game::items
