#include "game/story/DiaryManager.hpp"

#include <algorithm>

#include "game/core/SaveSwitches.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/map/PlayerPositionManager.hpp"

namespace game::story {

using enum DiaryValueState;
namespace {

constexpr const char* kOpen = "diary.open";

}  // namespace

DiaryManager::DiaryManager() { _happened.Listen(this, &DiaryManager::OnStatistics); }

void DiaryManager::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DiaryValue& record : _diary.GetAll()) {  // a life may be older than a page
    const bool isDue = !record.DropContainers.empty() && _statistics.IsLocalEntry(record.StartKey);
    if (isDue && _saver.StateOf(record.Uid) == Awaiting) _saver.Activate(record.Uid);
  }
  ShowOpen();
}

void DiaryManager::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kClosed = "CloseNote.";
  if (core::SaveSwitches::SandboxEnabled) return;
  if (key.starts_with(kClosed)) OnClosed(key.substr(kClosed.size()));
  for (const DiaryValue& record : _diary.GetAll()) {
    if (record.StartKey != key) continue;
    if (_saver.StateOf(record.Uid) != Awaiting) return;
    record.DropContainers.empty() ? ActivateAndUseDiaryRecord(record.Uid) : _saver.Activate(record.Uid);
  }
}

bool DiaryManager::IsHere(const DiaryValue& record) const {
  if (record.IslandId.empty() || !_position) return true;
  const core::MapPoint place = _position->PlayerPosition().Kelvar.Point;
  return place.Type != core::MapPointType::Island || core::Index(1, place.Id).GetUid() == record.IslandId;
}

bool DiaryManager::IsNeedAddDiaryRecord(const std::string& box) {
  const DiaryValue* const record = _diary.GetWithDropContainer(box);
  if (!record || _saver.StateOf(record->Uid) != Active || !IsHere(*record)) return false;
  _activeDiaryRecord = record->Uid;
  return true;
}

std::string DiaryManager::GetItemForDrop(const std::string& box) const {
  const DiaryValue* const record = _diary.GetWithDropContainer(box);
  return record && !record->Item.empty() ? record->Item : "DiaryRecord";
}

DiaryValueState DiaryManager::StateOf(const std::string& box) const {
  const DiaryValue* const record = _diary.GetWithDropContainer(box);
  return record ? _saver.StateOf(record->Uid) : Awaiting;
}

void DiaryManager::ActivateAndUseDiaryRecord() {
  const auto waiting = std::ranges::find(_saver.List(), Active, &DiarySaveValue::State);
  if (waiting != _saver.List().end()) ActivateAndUseDiaryRecord(std::string(waiting->Uid));
}

void DiaryManager::ActivateAndUseDiaryRecord(const std::string& record) {
  if (_saver.StateOf(record) == Taken) return;
  _activeDiaryRecord = record;
  _saver.Activate(record);
  UseDiaryRecord();
}

void DiaryManager::UseDiaryRecord() {
  if (_saver.StateOf(_activeDiaryRecord) != Active) return;
  const std::string uid = _activeDiaryRecord;  // the next one may come while this one is told
  _saver.Use(uid);
  TakeFromSelected();
  _statisticsAdd.Fire("record.get." + uid, 1);
  if (const DiaryValue* const record = _diary.Get(uid)) Show(*record);
}

void DiaryManager::TakeFromSelected() {
  items::Cell* const selected = _selection ? _selection->GetSelected() : nullptr;
  if (!selected || !selected->Thing() || selected->Thing()->Kind != items::ThingClass::DiaryRecord) return;
  selected->Reset();
  _selection->Refresh();
}

/// Unless it is a note that was read just now.
void DiaryManager::Show(const DiaryValue& record) {
  if (record.StartKey == "CloseNote." + record.LocalizationDescr) return;
  OpenNotes open = _dataService.GetObject(kOpen, OpenNotes());
  open.Texts.push_back(record.LocalizationDescr);
  _dataService.SetObject(kOpen, open);
  _dataService.Save(false);
  ShowOpen();
}

void DiaryManager::ShowOpen() {
  const OpenNotes open = _dataService.GetObject(kOpen, OpenNotes());
  if (!open.Texts.empty()) _happened.Fire("OpenNote." + open.Texts.front(), 1);
}

void DiaryManager::OnClosed(const std::string& text) {
  OpenNotes open = _dataService.GetObject(kOpen, OpenNotes());
  if (std::erase(open.Texts, text) == 0) return;
  _dataService.SetObject(kOpen, open);
  _dataService.Save(false);
  ShowOpen();
}

}  // namespace game::story
