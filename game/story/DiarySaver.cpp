#include "game/story/DiarySaver.hpp"

#include <algorithm>

namespace game::story {
namespace {

template <class Row>
const Row* Find(const std::vector<Row>& rows, const std::string& uid) {
  const auto found = std::ranges::find(rows, uid, &Row::Uid);
  return found == rows.end() ? nullptr : &*found;
}

template <class Fits>
DiaryData::Records Where(const std::vector<DiaryValue>& rows, const Fits& fits) {
  DiaryData::Records found;
  for (const DiaryValue& record : rows)
    if (fits(record)) found.push_back(&record);
  return found;
}

}  // namespace

const DiaryValue* DiaryData::Get(const std::string& uid) const { return Find(_res, uid); }

std::string DiaryData::GetTheme(const std::string& uid) const {
  const DiaryValue* const page = Get(uid);
  return page ? page->Theme : "";
}

const DiaryValue* DiaryData::GetWithDropContainer(const std::string& box) const {
  const Records all = GetAllWithDropContainer(box);
  return all.empty() ? nullptr : all.front();
}

auto DiaryData::GetAllWithDropContainer(const std::string& box) const -> Records {
  return Where(_res, [&](const DiaryValue& record) {
    return std::ranges::find(record.DropContainers, box) != record.DropContainers.end();
  });
}

auto DiaryData::GetWithTheme(const std::string& theme) const -> Records {
  return Where(_res, [&](const DiaryValue& record) { return record.Theme == theme; });
}

auto DiaryData::GetWithStartKey(const std::string& statistic) const -> Records {
  return Where(_res, [&](const DiaryValue& record) { return record.StartKey == statistic; });
}

void DiarySaver::Load() {
  _list = _dataService.GetList<DiarySaveValue>(SAVE_KEY).value_or(std::vector<DiarySaveValue>());
  AddIfNeed();
  _finishedThemes = _dataService.GetObject(SAVE_KEY2, SaveValueForFinished()).List;
}

void DiarySaver::AddIfNeed() {
  const size_t known = _list.size();
  for (const DiaryValue& record : _diary.GetAll())
    if (!Find(_list, record.Uid)) _list.push_back({record.Uid});
  if (_list.size() > known) Save();
}

DiaryValueState DiarySaver::StateOf(const std::string& uid) const {
  const DiarySaveValue* const saved = Find(_list, uid);
  return saved ? saved->State : DiaryValueState::Awaiting;
}

bool DiarySaver::IsNew(const std::string& uid) const {
  const DiarySaveValue* const saved = Find(_list, uid);
  return saved && saved->State == DiaryValueState::Taken && !saved->IsRead;
}

void DiarySaver::Use(const std::string& uid) {
  _last = uid;
  Set(uid, DiaryValueState::Taken);
}

void DiarySaver::Set(const std::string& uid, DiaryValueState state) {
  const auto saved = std::ranges::find(_list, uid, &DiarySaveValue::Uid);
  if (saved == _list.end()) return;
  saved->State = state;
  Save();
}

void DiarySaver::SetRead(const std::string& uid) {
  const auto saved = std::ranges::find(_list, uid, &DiarySaveValue::Uid);
  if (saved == _list.end() || std::exchange(saved->IsRead, true)) return;
  Save();
}

void DiarySaver::Init() {
  _list.clear();
  for (const DiaryValue& record : _diary.GetAll()) _list.push_back({record.Uid});
  Save();
}

void DiarySaver::Clear() {
  for (const char* const key : {SAVE_KEY, SAVE_KEY2}) _dataService.Delete(key);
}

bool DiarySaver::IsThemeFinished(const std::string& theme) const {
  return std::ranges::find(_finishedThemes, theme) != _finishedThemes.end();
}

void DiarySaver::SetFinishedTheme(const std::string& theme) {
  if (IsThemeFinished(theme)) return;
  _finishedThemes.push_back(theme);
  _dataService.SetObject(SAVE_KEY2, SaveValueForFinished{_finishedThemes});
  _dataService.Save(false);
}

/// An unread page with a chapter, if possible the one that was taken last. Null if there is none.
const DiaryValue* DiarySaver::LastTaken() const {
  const auto newIn = [this](const std::string& uid) {
    return IsNew(uid) && !_diary.GetTheme(uid).empty() ? _diary.Get(uid) : nullptr;
  };
  const DiaryValue* last = newIn(_last);
  for (auto saved = _list.rbegin(); !last && saved != _list.rend(); ++saved) last = newIn(saved->Uid);
  return last;
}

void DiarySaver::Tell() {
  _change.Fire(_list);
  _lastTaken.Fire(LastTaken());
}

void DiarySaver::Save() {
  Tell();
  _dataService.SetList(SAVE_KEY, _list);
  _dataService.Save(false);
}

}  // namespace game::story
