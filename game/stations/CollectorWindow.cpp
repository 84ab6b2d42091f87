#include "game/stations/CollectorWindow.hpp"

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/items/CheckTakeFromDropContainer.hpp"
#include "game/items/Gathered.hpp"
#include "game/items/Transfer.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {

COMPONENT(UICollectorPanel)

void UICollectorPanel::ListenCells(const std::shared_ptr<items::IStorage>& storage,
                                   const items::UIDragContainerDisplay::OnCell& onClick,
                                   items::UIDragItem* dragItem) {
  _grid->Initialize(storage, true);
  ListenTo(_grid, onClick, nullptr, dragItem);
}

void UICollectorPanel::Refresh(const std::string& time, const std::string& quantity, const std::string& size,
                               bool isEmpty) {
  _grid->Refresh();
  _timeToNext->SetText(time);
  _quantityItems->SetText(quantity);
  _size->SetText(size);
  SetCanTake(!isEmpty);
}

void UICollectorPanel::SetSize(int level, bool isLargest) {
  ui::SceneObjectHelpers::ShowEither(_maxSize, _sizeProcess, isLargest);
  for (int mark = 0; mark < static_cast<int>(_progressSize.size()); ++mark)
    _progressSize[mark]->Color.a = mark < level ? 1 : 0.3f;
}

void UICollectorPanel::ShowInventoryFull() {
  ui::SceneObjectHelpers::Activate(_inventoryFull);
  _inventoryFull->SetTrigger("Show");
}

void CollectorWindowManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _instance = _stationManager.Current;
}

void CollectorWindowManager::Listen() {
  ListenUpgrade(*_instance);
  const auto& storage = _instance->StorageOutput;
  _selection.Register({storage});
  _selection.Listen(this, &CollectorWindowManager::Refresh);
  _selection.PutFilter(this, &CollectorWindowManager::PutFilter);
  _view->Listen(_localization.Get(_instance->Name(), "Name"), [this] { OnCollect(); });
  _view->ListenExpand([this] { OnExpand(); });
  _view->ListenCells(
      storage, [this](int cell, const auto& from) { _selection.OnClick(cell, *from); }, _dragItem);
  _hasToldOfItems = false;
  _held.clear();
  _statisticsInc.Fire("window.collector.open");
  FillOnce();
  Refresh();
}

void CollectorWindowManager::FillOnce() {
  constexpr const char* kDone = "collector.full.once";
  if (!_freeUpgrade.IsQuestCollectorTake() || _statisticsManager.GetLocalEntry(kDone).Total > 0) return;
  _statisticsAdd.Fire(kDone, 1);
  _collectorManager.AddIfHaveSize(_instance->Uid, 4);
}

void CollectorWindowManager::Unlisten() {
  _selection.PutUnfilter(this);
  _selection.Unlisten(this, &CollectorWindowManager::Refresh);
  _selection.Unregister({_instance->StorageOutput});
  _view->Unlisten();
  if (_itemsAnalytic) _itemsAnalytic->CloseInventory("Station." + _instance->Name());
}

void CollectorWindowManager::Step() {
  BaseStationUpgradableManager::Step();
  Refresh();
  if (_hasToldOfItems || _collectorManager.GetQuantityItemsInCollector(_instance->Uid) == 0) return;
  _hasToldOfItems = true;
  _statisticsInc.Fire("any.cell.notEmpty");
}

/// Counts what has left the net since the last call as gathered, however the player took it.
void CollectorWindowManager::CountTaken() {
  const auto before =
      std::exchange(_held, items::CheckTakeFromDropContainer::Count(*_instance->StorageOutput));
  for (const auto& [item, quantity] : before)
    if (const int taken = quantity - _held[item]; taken > 0)
      items::CountGathered(_statisticsAdd, item, taken);
}

void CollectorWindowManager::Refresh() {
  CountTaken();
  const std::string& uid = _instance->Uid;
  const int quantity = _collectorManager.GetQuantityItemsInCollector(uid),
            size = _collectorManager.GetSizeCollector(uid);
  const std::string time = _collectorManager.IsCollectorFull(uid)
                               ? _localization.Get("Collector.NetIsFull")
                               : core::TimeUtil::GetHMS(_collectorManager.GetRemainingTimeToNext(uid));
  _view->Refresh(time, engine::Format("{0}: {1}/{2}", _localization.Get("Collector.Items"), quantity, size),
                 _localization.GetText("Collector.Size", size), quantity == 0);
  _view->SetSize(_collectorManager.GetSizeLevel(uid), !Larger());
}

void CollectorWindowManager::OnCollect() {
  items::IStorage &net = *_instance->StorageOutput,
                  &backpack = *_playerBackpacksManager.GetLargeBackpack()->Storage;
  _collectorManager.RestartTimeForFull(_instance->Uid);
  if (!items::Transfer(net, backpack)) _view->ShowInventoryFull();
  net.Fire();
  backpack.Fire();
  _selection.Refresh();
  _inventory.Refresh();
  Refresh();
  _statisticsAdd.Fire("Collector.TakeAll", 1);
}

auto CollectorWindowManager::Larger() const -> const core::ExtraSettings::SizeCost* {
  const size_t level = _collectorManager.GetSizeLevel(_instance->Uid);
  const auto& steps = _settings.CollectorCountCost;
  return level <= steps.size() ? &steps[level - 1] : nullptr;
}

void CollectorWindowManager::OnExpand() {
  const auto* const larger = Larger();
  if (!larger) return;
  items::HintStatusData hint;
  hint.LocalKey = "CollectorSize";
  hint.Text = _localization.GetText("Collector.Larger", larger->Size);
  hint.Point = _view->ExpandPlace();
  hint.ButtonIcon = engine::FindSprite("Items/Dublon");
  hint.ButtonCount = larger->Cost;
  hint.Seconds = 2;
  hint.OnButtonClick = [this] { UpgradeCollector(); };
  _hints.ShowHintButton(hint);
}

void CollectorWindowManager::UpgradeCollector() {
  const auto* const larger = _instance ? Larger() : nullptr;
  if (!larger) return;
  const auto expand = [this, station = _instance] {
    if (!station) return;
    _collectorManager.RestartTimeForFull(station->Uid);
    if (const auto level = station->Find("UnblockLevel")) ++level->Value;
    Refresh();
  };
  _dublonSignals.DublonSubtract.Fire(
      {.Value = larger->Cost, .OnEnough = expand, .Placement = "collector_upgrade"});
}

/// Nothing can be put into the net. What is taken out needs a free cell or a stack with room.
bool CollectorWindowManager::PutFilter(const PutFilterData& data) {
  const auto& net = _instance->StorageOutput;
  if (data.ContainerTo.Storage == net) return false;
  if (data.ContainerFrom.Storage != net) return true;
  const items::Cell& taken = *net->Cells()[data.IndexFrom];
  const items::Cell& target = *data.ContainerTo.Storage->Cells()[data.IndexTo];
  const bool mayPut = target.IsEmpty() || (taken.Thing() && target.Contains(taken.Thing()->GetUid()) &&
                                           target.Quantity() + taken.Quantity() <= taken.Thing()->StackSize);
  if (mayPut) _statisticsAdd.Fire("Collector.TakeAll", 1);  // a dragged item counts like the button
  return mayPut;
}

}  // namespace game::stations
