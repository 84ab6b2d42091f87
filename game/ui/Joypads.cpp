#include "game/ui/Joypads.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Action.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {
namespace {

float KeyAxis(engine::Key more, engine::Key moreToo, engine::Key less, engine::Key lessToo) {
  using engine::Input;
  return float(Input::IsDown(more) || Input::IsDown(moreToo)) -
         float(Input::IsDown(less) || Input::IsDown(lessToo));
}

}  // namespace

COMPONENT(UIStick)
COMPONENT(UITouchpad)

void UIStick::Listen(Turn x, Turn y) {
  _axisX = std::move(x);
  _axisY = std::move(y);
}

void UIStick::Unlisten() {
  if (_keys) StopMove();  // or a walk by keys would never end
  _axisX = _axisY = nullptr;
}

void UIStick::OnCreated() {
  if (!_touchObject) _touchObject = Owner().FindOrAdd<engine::Group>();
  _touchTransform = _touchObject->Owner().Find<engine::Rect>();
  Show({0, 0});
}

void UIStick::OnDisabled() {
  if (_finger || _keys) StopMove();
}

void UIStick::Touch() {
  if (!OnTouch.HasListeners()) return;
  OnTouch.Fire();
  SceneObjectHelpers::Deactivate(_tutorElements);
  _touchObject->Alpha = 0.5f;
}

void UIStick::OnPointerDown(engine::PointerEvent& event) {
  if (_finger) return;
  Touch();
  _move = {0, 0};
  Show(_move);
  _finger = event;
}

void UIStick::OnDrag(engine::PointerEvent& event) {
  if (!_finger) _finger = event;  // the finger still rests here after `StopMove`, and steers again
  if (!_finger.IsSame(event)) return;
  const glm::vec2 point = _touchTransform->ToLocal(event.position) / _radius;
  _move = point / std::max(1.f, glm::length(point));
  Show(_move);
}

void UIStick::OnPointerUp(engine::PointerEvent& event) {
  if (_finger.IsSame(event)) StopMove();
}

void UIStick::FollowKeys() {
  const bool mean = !engine::InputField::IsTyping();
  const glm::vec2 keys =
      mean ? glm::vec2(KeyAxis("D", "Right", "A", "Left"), KeyAxis("W", "Up", "S", "Down")) : glm::vec2(0);
  if (keys == glm::vec2(0)) {
    if (_keys) StopMove();
    return;
  }
  _keys = true;
  Touch();  // a listener may have come while the key was held
  _move = glm::normalize(keys);
  Show(_move);
}

void UIStick::OnFrame() {
  if (!_finger) FollowKeys();
  if (_finger || _keys) Report();
}

void UIStick::StopMove() {
  _finger = nullptr;
  _keys = false;
  _move = {0, 0};
  Show(_move);
  Report();
}

void UIStick::Report() {
  Do(_axisX, _move.x);
  Do(_axisY, _move.y);
}

void UIStick::Show(const glm::vec2& move) {
  if (_stick) _stick->SetLocalPosition({move * _radius, 0});
}

void UITouchpad::Inject(engine::AppFocused* focused) {
  if (!focused) return;
  focused->Leave(this, &UITouchpad::OnFocused);
  focused->Listen(this, &UITouchpad::OnFocused);
}

void UITouchpad::Listen(Turn x, Turn y) {
  _axisX = std::move(x);
  _axisY = std::move(y);
}

void UITouchpad::Unlisten() { _axisX = _axisY = nullptr; }

void UITouchpad::OnActivityPresed(engine::PointerEvent& eventData) {
  Do(OnTouch);
  _eventData = eventData;
}

void UITouchpad::OnFrame() {
  const glm::vec2 finger = _eventData ? _eventData->moved : glm::vec2(0);
  Report((finger + engine::Input::Look()) * _sens);
}

void UITouchpad::StopMove() {
  _eventData = nullptr;
  Report({0, 0});
}

void UITouchpad::OnFocused(bool focused) {
  if (!focused) StopMove();
}

void UITouchpad::Report(const glm::vec2& move) {
  Do(_axisX, move.x);
  Do(_axisY, move.y);
}

}  // namespace game::ui
