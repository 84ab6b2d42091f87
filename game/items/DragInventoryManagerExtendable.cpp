#include "game/items/DragInventoryManagerExtendable.hpp"

#include <algorithm>

#include "game/items/InventoryPopups.hpp"

namespace game::items {

DragInventoryManagerExtendable::DragInventoryManagerExtendable() : _inventory(_containersFactory.Backpack()) {
  _view->SetInventory(_inventory);
  engine::Bound<core::InventoryNext>().Listen(this, &DragInventoryManagerExtendable::Next);
  engine::Bound<InventoryTabChange>().Listen(this, &DragInventoryManagerExtendable::OnTabChange);
}

void DragInventoryManagerExtendable::Listen() {
  Unlisten();
  _selection.Listen(this, &DragInventoryManagerExtendable::Refresh);
  _view->Listen([this](int index, const auto& storage) { OnInventoryClick(index, storage); },
                [this](int index, const auto& storage) { OnInventoryDrag(index, storage); }, nullptr, nullptr,
                _dragItem);
  _view->ListenBank([this] { _windows.Window<windows::BankManager, std::string>().Fire("Money"); });
  _view->EnableBank(_place->Value() != core::PositionType::EnemyAnchor);
  _view->ListenExtendButton([this] { OnExtendQuestion(); });
  _onConsume.Listen(this, &DragInventoryManagerExtendable::OnConsume);
  _view->UIInventoryPanelExtendable::Refresh(_inventory, 0);
  Refresh();
  _selection.Deselect();
  _actionWithItemsManager.AttachView(*_view->ActionWithItemsView);
  _tabSwitcherManager.AttachView(*_view->InventoryTabSwitcherView);
  _isListen = true;
}

void DragInventoryManagerExtendable::Unlisten() {
  if (!std::exchange(_isListen, false)) return;
  _selection.Unlisten(this, &DragInventoryManagerExtendable::Refresh);
  _selection.Unregister(std::exchange(_registered, {}));
  _view->Unlisten();
  _onConsume.Leave(this, &DragInventoryManagerExtendable::OnConsume);
  _actionWithItemsManager.DetachView(*_view->ActionWithItemsView);
  _tabSwitcherManager.DetachView();
}

void DragInventoryManagerExtendable::Refresh() {
  const auto& backpack = _playerBackpacksManager.SelectedBackpack;
  const auto& extend = _playerBackpacksManager.Extend;
  const auto add = _addInventory.GetEnabledStorages();
  _view->UIInventoryPanelExtendable::Refresh();
  _view->RefreshBackpack(backpack, extend, add);
  _view->ShowExtend(backpack.get(), _playerBackpacksManager.SizeExtend(), _settings.ExtendStorageMaxSize);
  Storages shown{_inventory, backpack, extend};
  shown.insert(shown.end(), add.begin(), add.end());
  std::erase(shown, nullptr);
  if (shown == _registered) return;
  _selection.Unregister(std::exchange(_registered, shown));  // such as a backpack that was taken off
  _selection.Register(shown);
}

void DragInventoryManagerExtendable::OnInventoryClick(int index, const std::shared_ptr<IStorage>& storage) {
  _selection.OnClick(index, *storage);
}

void DragInventoryManagerExtendable::OnInventoryDrag(int index, const std::shared_ptr<IStorage>& storage) {
  _selection.OnDrag(index, *storage);
  if (const Item* const item = storage->Cells()[index]->Thing())
    _statisticsInc.Fire("item." + item->GetUid() + ".replace");
  Blink(_statusUid);
}

void DragInventoryManagerExtendable::OnTabChange(int index) {
  _view->ActivateTab(index);
  Refresh();
}

void DragInventoryManagerExtendable::OnExtendQuestion() {
  const int level = _playerBackpacksManager.SizeExtend();
  const StorageModel& model = _settings.GetModel("Backpack");
  const StorageModel::Level& next = model.Levels.at(std::min(level, model.Maxlevel() - 1));
  _windows.Window<VideoOrDublonsExtendedManager, VideoOrDublonsExtendedValue>().Fire(
      {.WatchKey = "backpack_extension." + std::to_string(level),
       .MaxWatchVideo = next.Video,
       .Cost = next.Cost,
       .OnBuy = [this] { OnExtend(); },
       .Analytics = "backpack_extension"});
}

void DragInventoryManagerExtendable::OnExtend() {
  _playerBackpacksManager.CreateExtend();
  Refresh();
}

void DragInventoryManagerExtendable::OnYes() {
  _advertise.ShowVideo("backpack_extension", [this](auto result) { OnVideoSucces(result); });
}

void DragInventoryManagerExtendable::OnVideoSucces(store::AdvertiseShow::Result result) {
  if (result == store::AdvertiseShow::Result::Success) OnExtend();
}

// Gives the pockets their next size, if there is one.
void DragInventoryManagerExtendable::Next() {
  _backpackExtender.Extend();
  if (_view) _view->SetInventory(_inventory);
}

void DragInventoryManagerExtendable::SetAvailableItems(const std::vector<const Item*>& things) {
  for (const CellRef& cell : _inventory->Cells())
    if (cell->Thing())
      cell->SetAvailable(std::find(things.begin(), things.end(), cell->Thing()) != things.end());
  Refresh();
}

/// Makes the things in the whole inventory available again, as some may have left the pockets meanwhile.
void DragInventoryManagerExtendable::ResetAvailable() {
  for (const CellRef& cell : Inventory()->Cells()) cell->SetAvailable(!cell->IsBlocked());
}

void DragInventoryManagerExtendable::Blink(const std::string& statusUid) {
  if (statusUid.empty()) return;
  _statusUid = statusUid;
  const auto helps = [&](const Item& item) {
    if (statusUid == "Hunger") return item.Kind == ThingClass::Food && item.OnConsume.Hunger > 0;
    return statusUid == "Thirst" && item.Kind == ThingClass::Water && item.OnConsume.Thirst > 0;
  };
  for (int index = 0; index < _inventory->Length(); ++index) {
    const Item* const item = _inventory->Cells()[index]->Thing();
    _view->SetBlink(item && helps(*item), index);
  }
}

void DragInventoryManagerExtendable::ResetBlink() {
  if (std::exchange(_statusUid, "").empty()) return;
  for (int index = 0; index < _inventory->Length(); ++index) _view->SetBlink(false, index);
}

}  // namespace game::items
