#include "game/world/LongUnlockManager.hpp"

#include "engine/scene/Asset.hpp"
#include "game/world/LongUnlockDonePopup.hpp"

namespace game::world {

void LongUnlockData::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  for (LongUnlock& unlock : _elements)
    for (core::Ingredient& item : unlock.Items) {
      items::ExpectItem(items, item.Thing.Uid, "unlocks.tsv: " + unlock.Uid);
      item.Item = &items.Get(item.Thing.Uid);
    }
}

const LongUnlock* LongUnlockData::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_elements, uid, &LongUnlock::Uid);
  if (found != _elements.end()) return &*found;
  engine::LogError("[LongUnlockData]\nCan't find long unblock object with uid = " + uid);
  return nullptr;
}

void LongUnlockManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _data = _dataBase.Get(LockUid);
  if (!_data) return;
  const int count = static_cast<int>(_data->Items.size());
  _storage = _containersFactory.Container(_data->Uid, count);
  if (_storage->Length() != count) {  // another version wanted other things
    _containersFactory.RemoveContainer(_data->Uid);
    _storage = _containersFactory.Container(_data->Uid, count);
  }
  Refresh();
}

void LongUnlockManager::Listen() {
  _view->Listen([this] { OnClick(); }, [this](int slot) { OnTap(slot); }, [this](int slot) { OnDrop(slot); });
}

void LongUnlockManager::Unlisten() {
  AbstractPanelManager::Unlisten();
  _statisticsAdd.Fire("close." + *LockUid, 1);
}

bool LongUnlockManager::IsDone() const {
  for (size_t slot = 0; slot < _data->Items.size(); ++slot)
    if (_storage->Cells()[slot]->Quantity() < _data->Items[slot].Amount) return false;
  return true;
}

void LongUnlockManager::Refresh() {
  const auto text = [this](const std::string& key) { return _localization.GetText(key); };
  UIWantedPanel::Content content{.Header = text("Unlock." + _data->Uid),
                                 .Text = text("Unlock." + _data->Uid + "Text"),
                                 .Picture = _data->Picture,
                                 .Button = text(_data->Button),
                                 .Wanted = _data->Items,
                                 .Have = {},
                                 .IsReady = IsDone(),
                                 .IsTank = _data->Type == LongUnlockType::Fuel,
                                 .IsCard = _data->Type == LongUnlockType::BunkerKeyCard};
  for (const items::CellRef& cell : _storage->Cells()) content.Have.push_back(cell->Quantity());
  _view->Show(content);
  if (content.IsReady && !std::exchange(_isDone, true)) _statisticsAdd.Fire("AllIn." + _data->Uid, 1);
}

void LongUnlockManager::Deliver(items::Cell& from, int slot) {
  const core::Ingredient& wanted = _data->Items[slot];
  items::Cell& into = *_storage->Cells()[slot];
  const int count = std::min(wanted.Amount - into.Quantity(), from.Quantity());
  if (!from.Contains(wanted.Thing) || count <= 0) return;
  into.Set(wanted.Item, into.Quantity() + count);
  from.Remove(count);
}

void LongUnlockManager::OnTap(int slot) {
  const auto& backpack = *_backpacks.GetLargeBackpack()->Storage;
  for (const items::CellRef& cell : backpack.Cells()) Deliver(*cell, slot);
  _selection.Deselect();
  Refresh();
}

void LongUnlockManager::OnDrop(int slot) {
  if (_selection.Selected) Deliver(*_selection.Selected, slot);
  _selection.Deselect();
  Refresh();
}

void LongUnlockManager::OnClick() {
  const LongUnlock& unlock = *_data;
  if (!IsDone()) return;
  _containersProxy.RemoveItems(unlock.Items, *_containersFactory.Stack(_storage), unlock.Uid);
  _back.Fire();
  _statisticsAdd.Fire("repair.now." + unlock.Uid, 1);
  _statisticsAdd.Fire("repair." + unlock.Uid, 1);
  _gameDataSaver.Add("repair." + unlock.Uid);
  _analytics.SendLongUnlock(unlock.Uid);
  if (unlock.Dublons == 0) return;
  _dublonSignals.DublonAdd.Fire(unlock.Dublons, "LongUnlock");
  _windows.Window<LongUnlockDonePopupManager, LongUnlockDoneData>().Fire(
      {_localization.GetText("LongUnlock.Header." + unlock.Uid),
       _localization.GetText("LongUnlock.Description." + unlock.Uid), unlock.Dublons});
}

}  // namespace game::world
