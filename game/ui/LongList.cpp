#include "game/ui/LongList.hpp"

#include <algorithm>
#include <utility>

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(LongList)

float LongList::HeightOf(int kind) const { return _rows[kind]->Find<engine::Rect>()->GetSize().y; }

float LongList::Passed() const {
  const engine::Rect& content = _area->GetContent();
  return content.Owner().LocalPosition().y + content.To().y - _area->View().To().y;
}

void LongList::Show(std::vector<int> kinds, Fill fill) {
  _spare.resize(_rows.size());
  for (const auto& row : _rows) row->SetActive(false);
  while (!_seen.empty()) Leave(_seen.begin());
  _kinds = std::move(kinds);
  _fill = std::move(fill);
  _tops = {0};
  for (const int kind : _kinds) _tops.push_back(_tops.back() + HeightOf(kind) + _spacing);
  _area->GetContent().SetHeight(std::max(0.f, _tops.back() - _spacing));
  _area->SetPosition({0, 1});
  Follow();
}

engine::Object& LongList::Take(int kind) {
  auto& spare = _spare[kind];
  if (spare.empty()) return engine::Instantiate(*_scene, *_rows[kind], &_area->GetContent().Owner());
  engine::Object& row = *spare.back();
  spare.pop_back();
  return row;
}

void LongList::Leave(Seen::iterator row) {
  row->second->SetActive(false);
  _spare[_kinds[row->first]].push_back(row->second);
  _seen.erase(row);
}

void LongList::Follow() {
  if (_tops.empty()) return;
  const float from = Passed(), to = from + _area->View().Height();
  const auto isSeen = [&](int place) { return _tops[place + 1] - _spacing > from && _tops[place] < to; };
  for (auto each = _seen.begin(); each != _seen.end();) {
    const auto next = std::next(each);
    if (!isSeen(each->first)) Leave(each);
    each = next;
  }
  const auto below = std::upper_bound(_tops.begin(), _tops.end(), from);
  for (int place = std::max(0, static_cast<int>(below - _tops.begin()) - 1);
       place < static_cast<int>(_kinds.size()) && _tops[place] < to; ++place) {
    if (!isSeen(place) || _seen.contains(place)) continue;
    engine::Object& row = Take(_kinds[place]);
    engine::Rect& rect = *row.Find<engine::Rect>();
    rect.SetPosition({rect.GetPosition().x, -_tops[place]});
    row.SetActive(true);
    _seen.emplace(place, row);
    _fill(place, row);
  }
}

void LongList::Refresh() {
  for (const auto& [place, row] : _seen) _fill(place, *row);
}

void LongList::ScrollTo(int place) {
  const float view = _area->View().Height(), hidden = _tops.back() - _spacing - view;
  if (place < 0 || place >= static_cast<int>(_kinds.size()) || hidden <= 0) return;
  const float top = _tops[place], end = _tops[place + 1] - _spacing;
  const float passed = std::clamp(Passed(), std::min(top, end - view + _spacing), top);
  _area->SetPosition({0, 1 - std::clamp(passed / hidden, 0.f, 1.f)});
  Follow();
}

void LongList::Lock(bool cond) {
  if (cond) ScrollTo(0);
  _area->SetEnabled(!cond);
}

}  // namespace game::ui
