#include "game/world/LongUnlockManager.hpp"

#include "engine/scene/Asset.hpp"
#include "game/world/LongUnlockDonePopup.hpp"

namespace game::world {

void LongUnlockData::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  for (LongUnlock& unlock : _elements)
    for (core::Ingredient& item : unlock.Items) item.Item = &items.Get(item.Thing.Uid, false);
}

const LongUnlock* LongUnlockData::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_elements, uid, &LongUnlock::Uid);
  if (found != _elements.end()) return &*found;
  engine::LogError("[LongUnlockData]\nCan't find long unblock object with uid = " + uid);
  return nullptr;
}

void LongUnlockManager::Attach(engine::Object* parent) {
  DeliveryPanel::Attach(parent);
  _data = _dataBase.Get(LockUid);
  if (_data) Ask(_data->Uid, _data->Items);
}

void LongUnlockManager::OnClosed() { _statisticsAdd.Fire("close." + *LockUid, 1); }

UIWantedPanel::Content LongUnlockManager::Describe() const {
  return {.Header = _localization.GetText("Unlock." + _data->Uid),
          .Text = _localization.GetText("Unlock." + _data->Uid + "Text"),
          .Picture = _data->Picture,
          .Button = _localization.GetText(_data->Button),
          .Wanted = {},
          .Have = {},
          .IsTank = _data->Type == LongUnlockType::Fuel,
          .IsCard = _data->Type == LongUnlockType::BunkerKeyCard,
          .Layout = _data->Type == LongUnlockType::Modern ? _data->Uid : ""};
}

void LongUnlockManager::Refresh() {
  DeliveryPanel::Refresh();
  if (IsDone() && std::exchange(_done, _data->Uid) != _data->Uid)
    _statisticsAdd.Fire("AllIn." + _data->Uid, 1);
}

void LongUnlockManager::OnDone() {
  const LongUnlock& unlock = *_data;
  Use(unlock.Uid);
  _gameDataSaver.Add("repair." + unlock.Uid);  // first, because the signals below may save the game
  _statisticsAdd.Fire("repair.now." + unlock.Uid, 1);
  _statisticsAdd.Fire("repair." + unlock.Uid, 1);
  _analytics.SendLongUnlock(unlock.Uid);
  if (unlock.Dublons == 0) return;
  _dublonSignals.DublonAdd.Fire(unlock.Dublons, "LongUnlock");
  _windows.AddInQueue<LongUnlockDonePopupManager>(  // after what the story shows
      LongUnlockDoneData{_localization.GetText("LongUnlock.Header." + unlock.Uid),
                         _localization.GetText("LongUnlock.Description." + unlock.Uid), unlock.Dublons});
}

}  // namespace game::world
