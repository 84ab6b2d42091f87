#include "game/ui/Scrolling.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {

COMPONENT(ScrollToObject)
COMPONENT(ScrollToObjectWithID)
COMPONENT(MyScrollRect)

void ScrollToObject::OnCreated() {
  if (!_rectView) _rectView = Owner().Find<engine::Rect>();
}

void ScrollToObject::CalculateRect() {
  if (!_grid)
    return engine::LogError("[" + Type().name + "] on " + TransformHelpers::PathOf(Owner()) +
                            " grid is missing");
  const glm::vec2 step = _grid->Cell + _grid->Spacing;
  _linesInViewRect = _rectView->Height() / step.y;
  _linesCount = _rectContent->Height() / step.y;
  _countElementInLine = _rectView->Width() / step.x;
}

void ScrollToObject::MoveToObject(int position) {
  _position = position;
  Run(StartMove());
}

engine::Routine ScrollToObject::StartMove() {
  co_await engine::NextFrame();
  _oldScrollPosition = _scrollbar->GetValue();
  CalculateRect();
  if (_linesCount <= 0 || _countElementInLine <= 0) co_return;  // nothing to go to
  const float row = static_cast<float>(engine::Round(_position / _countElementInLine));
  // The first rows scroll all the way up, and the last ones all the way down.
  const float place = row / _linesCount, view = _linesInViewRect / _linesCount;
  _scrollposition = 1 - std::clamp(place + view * (place - 0.5f), 0.f, 1.f);
  _move = true;
}

void ScrollToObject::OnFrame() {
  if (!_move) return;
  if (_oldScrollPosition == _scrollposition) {
    _move = false;
    return;
  }
  const float now = _scrollbar->GetValue(), step = _speed * engine::clock::Delta();
  _oldScrollPosition = std::clamp(_scrollposition, now - step, now + step);
  _scrollbar->SetValue(_oldScrollPosition);
}

void ScrollToObject::SelectElement(int position) {
  if (_selected) _selected->Color = {1, 1, 1, 1};
  _selected = _rectContent->Owner().Children().at(position - 1)->Find<engine::Image>();
  if (_selected) _selected->Color = {0, 0, 1, 1};
}

void ScrollToObject::Lock(bool cond) {
  auto* const scroll = _rectView->Owner().Find<engine::ScrollArea>();
  if (!scroll) return engine::LogError("Scroll = null в ScrollToObject Lock");
  if (cond) _scrollbar->SetValue(1);
  _scrollbar->SetEnabled(!cond);
  scroll->SetEnabled(!cond);
}

void ScrollToObjectWithID::ChangeUid(const std::string& newUid) {
  _uid = newUid;
  Do(_onChangeUid, newUid);
}

void MyScrollRect::OnDragBegin(engine::PointerEvent& event) {
  ScrollArea::OnDragBegin(event);
  Do(_beginDrag);
}

void MyScrollRect::OnDragEnd(engine::PointerEvent& event) {
  constexpr float kSwipe = 7, kSlant = 12;  // pixels in the last frame
  ScrollArea::OnDragEnd(event);
  Do(_endDrag);
  if (event.moved.x >= kSlant) return;
  if (event.moved.y >= kSwipe) Do(_upDrag);
  if (event.moved.y <= -kSwipe) Do(_downDrag);
}

}  // namespace game::ui
