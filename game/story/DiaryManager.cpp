#include "game/story/DiaryManager.hpp"

#include <algorithm>

#include "game/core/SaveSwitches.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/story/Journal.hpp"

namespace game::story {

using enum DiaryValueState;

namespace {

constexpr const char* kOpen = "diary.notes.open";

}  // namespace

DiaryManager::DiaryManager() { _happened.Listen(this, &DiaryManager::OnStatistics); }

void DiaryManager::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DiaryValue& record : _diary.GetAll())  // a life may be older than a page
    if (!record.DropContainers.empty() && _saver.StateOf(record.Uid) == Awaiting &&
        _statistics.IsLocalEntry(record.StartKey))
      _saver.Activate(record.Uid);
  ShowOpen();
}

void DiaryManager::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kClosed = "CloseNote.";
  if (core::SaveSwitches::SandboxEnabled) return;
  if (key.starts_with(kClosed)) OnClosed(key.substr(kClosed.size()));
  for (const DiaryValue& record : _diary.GetAll()) {
    if (record.StartKey != key || _saver.StateOf(record.Uid) != Awaiting) continue;
    record.DropContainers.empty() ? ActivateAndUseDiaryRecord(record.Uid) : _saver.Activate(record.Uid);
  }
}

std::vector<std::string> DiaryManager::Open() const {
  return _dataService.GetList<std::string>(kOpen).value_or(std::vector<std::string>());
}

void DiaryManager::SetOpen(const std::vector<std::string>& texts) {
  _dataService.SetList(kOpen, texts);
  _dataService.Save(false);
}

void DiaryManager::OnClosed(const std::string& text) {
  std::vector<std::string> open = Open();
  if (std::erase(open, text) == 0) return;
  SetOpen(open);
  for (const DiaryValue& record : _diary.GetAll())
    if (record.LocalizationDescr == text) _saver.SetRead(record.Uid);
  ShowOpen();
}

void DiaryManager::ShowOpen() {
  const std::vector<std::string> open = Open();
  if (!open.empty()) _happened.Fire("OpenNote." + open.front(), 1);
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
  const std::string& text = record.LocalizationDescr;
  if (record.IsOpenOnTake) return OpenDiaryWindow(record);
  if (text.empty()) return;
  if (record.StartKey == "CloseNote." + text) return _saver.SetRead(record.Uid);
  std::vector<std::string> open = Open();
  open.push_back(text);
  SetOpen(open);
  ShowOpen();
}

void DiaryManager::OpenDiaryWindow(const DiaryValue& record) {
  _windows.AddInQueue<UltraModernJournalManager>(
      OpenJournalPanelValue{.Tab = TabNames::Diary, .Value = record.Theme, .Uid = record.Uid});
}

}  // namespace game::story
