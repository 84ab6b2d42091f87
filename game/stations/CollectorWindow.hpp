// The panel of the drift net: what it has gathered, when the next item comes, and a button for a larger net.
#pragma once

#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/DragInventoryManagerExtendable.hpp"
#include "game/items/HintStatus.hpp"
#include "game/stations/BaseStationUpgradableManager.hpp"
#include "game/stations/CollectorManager.hpp"

namespace game::stations {

class UICollectorPanel : public UIStationAbstractPanel {
 public:
  void ListenCells(const std::shared_ptr<items::IStorage>& storage,
                   const items::UIDragContainerDisplay::OnCell& onClick, items::UIDragItem* dragItem);
  void ListenExpand(const ui::Action& onExpand) { ListenTo(_expand, onExpand); }
  void Refresh(const std::string& time, const std::string& quantity, const std::string& size, bool isEmpty);
  /// Lights a mark for each size up to `level`. The largest size shows a sign instead of the marks.
  void SetSize(int level, bool isLargest);
  void ShowInventoryFull();
  glm::vec2 ExpandPlace() const { return _expand->Owner().ToWorld({0, 20, 0}); }

 private:
  engine::Ref<items::UIDragContainerDisplay> _grid;
  engine::Ref<engine::Label> _timeToNext, _quantityItems, _size;
  engine::Ref<ui::UISimpleButton> _expand;
  std::vector<engine::Ref<engine::Image>> _progressSize;
  engine::Ref<engine::Object> _sizeProcess, _maxSize;
  engine::Ref<engine::Animator> _inventoryFull;
  FIELDS_AFTER(UIStationAbstractPanel, UICollectorPanel, _grid, _timeToNext, _quantityItems, _size, _expand,
               _progressSize, _sizeProcess, _maxSize, _inventoryFull)
};

class CollectorWindowManager : public BaseStationUpgradableManager, public ui::IBackpack {
 public:
  std::string Uid() const override { return "Collector"; }
  void Attach(engine::Object* parent) override;
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;
  void Step() override;

 private:
  using PutFilterData = items::SelectionManager::PutFilterData;

  UIStationAbstractPanel& View() const override { return *_view; }
  const StationRecipe* ShownRecipe() const override { return nullptr; }

  void Refresh();
  void CountTaken();
  /// Adds four items once, so that the player needn't wait when a quest asks for the net's items.
  void FillOnce();
  void OnCollect();
  /// The next size, or null.
  const core::ExtraSettings::SizeCost* Larger() const;
  void OnExpand();
  void UpgradeCollector();
  bool PutFilter(const PutFilterData& data);

  engine::Ref<UICollectorPanel> _view = engine::Bound();
  CollectorManager& _collectorManager = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  items::HintStatusManager& _hints = engine::Bound();
  items::DragInventoryManagerExtendable& _inventory = engine::Bound();
  engine::Ref<items::UIDragItem> _dragItem = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const core::StatisticsManager& _statisticsManager = engine::Bound();
  analytics::CheckInventoryForGetItemsAnalytic* _itemsAnalytic = engine::Bound();
  bool _hasToldOfItems = false;
  std::map<std::string, int> _held;  // what lay in the net at the last `CountTaken`
};

}  // namespace game::stations
