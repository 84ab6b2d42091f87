#include "game/story/DiarySaver.hpp"

#include <algorithm>

namespace game::story {
namespace {

template <class Row>
const Row* Find(const std::vector<Row>& rows, const std::string& uid) {
  const auto found = std::ranges::find(rows, uid, &Row::Uid);
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace

const DiaryValue* DiaryData::Get(const std::string& uid) const { return Find(_res, uid); }

const DiaryValue* DiaryData::GetWithDropContainer(const std::string& box) const {
  const auto found = std::ranges::find_if(_res, [&](const DiaryValue& record) {
    return std::ranges::find(record.DropContainers, box) != record.DropContainers.end();
  });
  return found == _res.end() ? nullptr : &*found;
}

DiarySaver::DiarySaver() {
  if (auto saved = _dataService.GetList<DiarySaveValue>(SAVE_KEY)) _list = std::move(*saved);
  const size_t known = _list.size();
  for (const DiaryValue& record : _diary.GetAll())
    if (!Find(_list, record.Uid)) _list.push_back({record.Uid});
  if (_list.size() > known) Save();
}

DiaryValueState DiarySaver::StateOf(const std::string& uid) const {
  const DiarySaveValue* const saved = Find(_list, uid);
  return saved ? saved->State : DiaryValueState::Awaiting;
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

void DiarySaver::Save() {
  _change.Fire(_list);
  _dataService.SetList(SAVE_KEY, _list);
  _dataService.Save(false);
}

}  // namespace game::story
