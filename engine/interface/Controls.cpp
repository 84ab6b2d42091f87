#include "engine/interface/Controls.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Group)
COMPONENT(Mask)
COMPONENT(Button)
COMPONENT(Slider)

void Graphic::OnCreated() {
  Owner().FindOrAdd<Rect>();
  if (Owner().Find<Graphic>() != this)
    LogWarning(Owner().Name() + " shows only one of its pictures; give each an object of its own");
}

namespace {

constexpr float kSunk = 0.06f;      // how much smaller a held button is
constexpr float kSinkTime = 0.08f;  // seconds
constexpr float kUnusable = 0.55f;  // alpha of a control that can't be used

}  // namespace

void Button::Press() { Pointer::Press(Owner()); }

void Button::OnClick(PointerEvent&) {
  if (Interactable) Clicked.Call();
}

void Button::OnPointerDown(PointerEvent&) {
  if (!Interactable) return;
  _held = true;
  if (_depth == 0) _scale = Owner().LocalScale();
}

void Button::OnPointerUp(PointerEvent&) { _held = false; }

void Button::OnFrame() {
  const float goal = _held ? 1.f : 0.f;
  if (_depth != goal) {
    const float step = clock::RealDelta() / kSinkTime;
    Sink(std::clamp(goal, _depth - step, _depth + step));
  }
  if (_looksUsable == Interactable) return;
  _looksUsable = Interactable;
  Owner().FindOrAdd<Group>().Alpha = Interactable ? 1 : kUnusable;
}

void Button::OnDisabled() {
  _held = false;
  if (_depth > 0) Sink(0);
}

void Button::Sink(float depth) {
  _depth = depth;
  Owner().SetLocalScale(_scale * (1 - kSunk * depth));
}

void Slider::OnCreated() {
  Owner().FindOrAdd<Rect>();
  Show();
}

void Slider::SetValue(float value, bool tell) {
  if (std::isnan(value)) value = From;
  value = std::clamp(Whole ? static_cast<float>(Round(value)) : value, From, std::max(From, To));
  if (value == Value) return;
  Value = value;
  Show();
  if (tell) Changed.Call(Value);
}

void Slider::SetRange(float least, float most) {
  From = least;
  To = most;
  SetValue(Value);
  Show();
}

void Slider::SetHandlePart(float part) {
  part = std::clamp(part, 0.f, 1.f);
  if (part == _handlePart) return;
  _handlePart = part;
  Show();
}

void Slider::Show() {
  const int axis = Upright ? 1 : 0;
  const float part = To > From ? (Value - From) / (To - From) : 0;
  if (Bar && Bar->Kind != Image::Form::Simple && Bar->Kind != Image::Form::Sliced) {
    Bar->Fill = part;
  } else if (Bar) {
    glm::vec2 most(1);
    most[axis] = part;
    Bar->Owner().FindOrAdd<Rect>().SetAnchors({0, 0}, most);
  }
  if (!Handle) return;
  glm::vec2 from = Handle->GetAnchorMin(), to = Handle->GetAnchorMax();
  from[axis] = part * (1 - _handlePart);
  to[axis] = from[axis] + _handlePart;
  Handle->SetAnchors(from, to);
  Handle->Owner().SetActive(_handlePart < 1);
}

void Slider::OnPointerDown(PointerEvent& event) {
  if (!Interactable) return;
  _grabbed = 0;
  if (Handle && _handlePart > 0 && Handle->Contains(event.position))
    _grabbed = Handle->ToLocal(event.position)[Upright] - (Handle->From() + Handle->To())[Upright] / 2;
  OnDrag(event);
}

void Slider::OnDrag(PointerEvent& event) {
  if (!Interactable) return;
  const Rect& rect = *(Handle ? Handle->Owner().Parent() : &Owner())->Find<Rect>();  // where the handle goes
  const int axis = Upright ? 1 : 0;
  const float length = (rect.To() - rect.From())[axis], handle = length * _handlePart;
  if (length <= handle) return;
  const float at = rect.ToLocal(event.position)[axis] - rect.From()[axis] - _grabbed - handle / 2;
  SetValue(From + std::clamp(at / (length - handle), 0.f, 1.f) * (To - From));
}

}  // namespace engine
