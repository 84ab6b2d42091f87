#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(ScrollArea)

namespace {

constexpr float kNotch = 90;       // units that a notch of the wheel moves
constexpr float kSlowing = 4;      // how fast a glide ends
constexpr float kForgetting = 10;  // how fast a glide loses its speed while the finger rests
constexpr float kReturning = 12;   // how fast the content comes back from beyond its ends
constexpr float kPull = 0.4f;      // how much the content follows the finger beyond its ends
constexpr float kStill = 5;        // units a second; a slower glide ends
constexpr float kRoomForBar = 20;  // units left free for the bar while there is something to scroll

}  // namespace

Rect& ScrollArea::View() const { return *Content->Owner().Parent()->Find<Rect>(); }

glm::vec2 ScrollArea::Hidden() const {
  const glm::vec2 view = View().To() - View().From(), content = Content->To() - Content->From();
  return glm::max(content - view, glm::vec2(0)) * glm::vec2(Sideways, Upright);
}

glm::vec2 ScrollArea::Passed() const {
  const glm::vec2 place = Content->Owner().LocalPosition();
  return {View().From().x - Content->From().x - place.x, place.y + Content->To().y - View().To().y};
}

void ScrollArea::MoveBy(const glm::vec2& way) {
  if (way != glm::vec2(0)) Content->SetPosition(Content->GetPosition() + way);
}

glm::vec2 ScrollArea::GetPosition() const {
  const glm::vec2 hidden = Hidden(), passed = Passed();
  return {hidden.x > 0 ? passed.x / hidden.x : 0, hidden.y > 0 ? 1 - passed.y / hidden.y : 1};
}

void ScrollArea::SetPosition(const glm::vec2& position) {
  Canvas::LayOutNow(Content->Owner());  // the content may have been filled just now
  const glm::vec2 way = glm::vec2(position.x, 1 - position.y) * Hidden() - Passed();
  MoveBy(glm::vec2(-way.x, way.y) * glm::vec2(Sideways, Upright));
  _speed = {0, 0};
}

void ScrollArea::SetScrolls(bool sideways, bool upright) {
  Sideways = sideways;
  Upright = upright;
}

void ScrollArea::OnCreated() {
  Owner().FindOrAdd<Rect>();
  if (Bar)
    Bar->Changed.Add([this](float value) {
      SetPosition(Upright ? glm::vec2(GetPosition().x, value) : glm::vec2(value, GetPosition().y));
    });
}

void ScrollArea::OnPointerDown(PointerEvent&) { _speed = {0, 0}; }

void ScrollArea::OnDragBegin(PointerEvent& event) {
  _held = true;
  _speed = {0, 0};
  _last = View().ToLocal(event.position - event.moved);
}

void ScrollArea::OnDrag(PointerEvent& event) {
  if (!_held) return;
  const glm::vec2 now = View().ToLocal(event.position), hidden = Hidden(), passed = Passed();
  glm::vec2 way = (now - _last) * glm::vec2(hidden.x > 0, hidden.y > 0);
  _last = now;
  for (int axis = 0; axis < 2; ++axis)
    if (passed[axis] < 0 || passed[axis] > hidden[axis]) way[axis] *= kPull;
  MoveBy(way);
  if (clock::RealDelta() > 0) _speed = glm::mix(_speed, way / clock::RealDelta(), 0.5f);
}

void ScrollArea::OnDragEnd(PointerEvent&) { _held = false; }

void ScrollArea::OnFrame() {
  if (!Content) return;
  const float time = clock::RealDelta();
  const glm::vec2 hidden = Hidden();
  if (const float wheel = Input::Wheel(); wheel != 0 && !_held) {
    const auto controls = Pointer::ControlsAt(Input::Pointer().position);
    if (!controls.empty() && controls.front()->FindAbove<ScrollArea>() == this) {
      const glm::vec2 passed = Passed();
      const int axis = Upright ? 1 : 0;
      glm::vec2 way(0);
      way[axis] = std::clamp(passed[axis] - wheel * kNotch, 0.f, hidden[axis]) - passed[axis];
      MoveBy({-way.x, way.y});
    }
  }
  if (!_held) MoveBy(_speed * time);
  _speed *= std::exp(-(_held ? kForgetting : kSlowing) * time);
  if (glm::length(_speed) < kStill) _speed = {0, 0};
  const glm::vec2 beyond = Passed() - glm::clamp(Passed(), glm::vec2(0), hidden);
  if (beyond != glm::vec2(0) && !_held) {
    const bool isNear = glm::length(beyond) < 0.5f;
    const glm::vec2 way = beyond * (isNear ? 1 : 1 - std::exp(-kReturning * time));
    MoveBy({way.x, -way.y});
    _speed *= glm::vec2(beyond.x == 0, beyond.y == 0);
  }
  if (const glm::vec2 position = GetPosition(); position != _told) {
    _told = position;
    Scrolled.Call(position);
  }
  ShowOnBar();
}

void ScrollArea::ShowOnBar() {
  if (!Bar) return;
  const int axis = Upright ? 1 : 0;
  const float view = (View().To() - View().From())[axis], hidden = Hidden()[axis];
  Bar->SetHandlePart(hidden > 0 ? view / (view + hidden) : 1);
  Bar->SetValue(GetPosition()[axis], false);
  if (Upright) Content->SetSize({hidden > 0 ? -kRoomForBar : 0, Content->GetSize().y});
}

}  // namespace engine
