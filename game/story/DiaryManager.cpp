#include "game/story/DiaryManager.hpp"

#include <algorithm>

#include "game/core/SaveSwitches.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/story/Journal.hpp"

namespace game::story {

using enum DiaryValueState;

DiaryManager::DiaryManager() { _happened.Listen(this, &DiaryManager::OnStatistics); }

void DiaryManager::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DiaryValue& record : _diary.GetAll())  // the start may have happened before this page was added
    if (!record.DropContainers.empty() && _saver.StateOf(record.Uid) == Awaiting &&
        _statistics.IsLocalEntry(record.StartKey))
      _saver.Activate(record.Uid);
}

void DiaryManager::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kClosed = "CloseNote.";
  if (core::SaveSwitches::SandboxEnabled) return;
  if (key.starts_with(kClosed)) OnNoteRead(key.substr(kClosed.size()));
  for (const DiaryValue* const record : _diary.GetWithStartKey(key)) {
    if (_saver.StateOf(record->Uid) != Awaiting) continue;
    record->DropContainers.empty() ? ActivateAndUseDiaryRecord(record->Uid) : _saver.Activate(record->Uid);
  }
}

/// Marks the page with this text as read, since the player has read it as a letter.
void DiaryManager::OnNoteRead(const std::string& text) {
  for (const DiaryValue& record : _diary.GetAll())
    if (record.LocalizationDescr == text) _saver.SetRead(record.Uid);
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

void DiaryManager::UseRecordOf(const std::string& thing) {
  if (core::SaveSwitches::SandboxEnabled) return;
  const DiaryData::Records records = _diary.GetAllWithDropContainer(thing);
  const auto isWaiting = [this](const DiaryValue* record) { return _saver.StateOf(record->Uid) == Active; };
  const auto waiting = std::ranges::find_if(records, isWaiting);
  if (waiting != records.end()) ActivateAndUseDiaryRecord((*waiting)->Uid);
}

void DiaryManager::ActivateAndUseDiaryRecord(const std::string& record) {
  if (_saver.StateOf(record) == Taken) return;
  _activeDiaryRecord = record;
  _saver.Activate(record);
  UseDiaryRecord();
}

void DiaryManager::UseDiaryRecord() {
  if (_saver.StateOf(_activeDiaryRecord) != Active) return;
  const std::string uid = _activeDiaryRecord;  // listeners may take the next page
  _saver.Use(uid);
  TakeFromSelected();
  const bool isNew = _saver.IsNew(uid);                    // false after reading the page as a letter
  const bool isOpened = isNew && OpenDiaryWindowIfNeed();  // first, as the statistic may open more windows
  _statisticsAdd.Fire("record.get." + uid, 1);
  if (isNew && !isOpened) ShowNewRecord();
}

void DiaryManager::TakeFromSelected() {
  items::Cell* const selected = _selection ? _selection->GetSelected() : nullptr;
  if (!selected || !selected->Thing() || selected->Thing()->Kind != items::ThingClass::DiaryRecord) return;
  selected->Reset();
  _selection->Refresh();
}

bool DiaryManager::OpenDiaryWindowIfNeed() {
  const DiaryValue* const record = _diary.Get(_activeDiaryRecord);
  if (!record || !record->IsOpenOnTake) return false;
  OpenDiaryWindow(record->Uid);
  return true;
}

void DiaryManager::OpenDiaryWindow(const std::string& record) {
  if (const DiaryValue* const page = _diary.Get(record))
    _windows.AddInQueue<UltraModernJournalManager>(
        OpenJournalPanelValue{.Tab = TabNames::Diary, .Value = page->Theme, .Uid = page->Uid});
}

}  // namespace game::story
