#include "engine/interface/Pointer.hpp"

#include <cmath>
#include <map>
#include <memory>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/interface/Hover.hpp"

namespace engine {
namespace {

using Callback = void (Component::*)(PointerEvent&);

constexpr unsigned operator|(CallbackKind one, CallbackKind other) {
  return static_cast<unsigned>(one) | static_cast<unsigned>(other);
}
constexpr unsigned kPresses = CallbackKind::PointerDown | CallbackKind::PointerUp;
constexpr unsigned kClicks = static_cast<unsigned>(CallbackKind::Click);
constexpr unsigned kDrags =
    (CallbackKind::DragBegin | CallbackKind::Drag) | static_cast<unsigned>(CallbackKind::DragEnd);

/// The object itself or the nearest parent that hears one of the callbacks.
template <class AnyObject>
AnyObject* Hearer(AnyObject* object, unsigned callbacks) {
  for (; object; object = object->Parent())
    for (const auto& component : object->Components())
      if (component->IsRunning() && component->Type().callbacks & callbacks) return object;
  return nullptr;
}

/// The objects that hear a press at some point. A control that only hears drags lets the press through to
/// what lies behind it: the sea can be tapped through the area that turns the view.
struct Takers {
  Ref<Object> press, click, drag;

  Takers(const std::vector<Object*>& controls, const glm::vec2& point) {
    for (Object* control : controls) {
      press = Hearer(control, kPresses);
      click = Hearer(control, kClicks);
      if (!drag) drag = Hearer(control, kDrags);
      if (!Pointer::LetsThrough(*control)) return;
    }
    const Camera* const camera = Canvas::Eye();
    const auto hit = camera ? physics::Raycast(camera->ToRay(point), camera->Far) : std::nullopt;
    if (!hit) return;
    press = Hearer(&hit->HitObject(), kPresses);
    click = Hearer(&hit->HitObject(), kClicks);
    if (!drag) drag = Hearer(&hit->HitObject(), kDrags);
  }
  explicit Takers(Object& object)
      : press(Hearer(&object, kPresses)), click(Hearer(&object, kClicks)), drag(Hearer(&object, kDrags)) {}
};

struct Touch {
  explicit Touch(const glm::vec2& pressed) : takers(Pointer::ControlsAt(pressed), pressed) {
    event.pressed = pressed;
  }

  PointerEvent event;
  Takers takers;
  bool isLost = false;  // another object than the pressed one took the drag: no click
  bool isOver = false;
};

std::map<int, std::unique_ptr<Touch>>& Touches() {
  static auto& touches = *new std::map<int, std::unique_ptr<Touch>>;
  return touches;
}

/// The last press that was heard. After `Pointer::Renew`, presses at its place are ignored for a moment.
struct LastPress {
  glm::vec2 place{0};
  double time = -INFINITY;    // real seconds
  double deaf = -INFINITY;    // end of the moment in which presses are ignored
  std::int64_t renewed = -2;  // the frame of `Pointer::Renew`; presses of the next one were made before it
  glm::vec2 turned{0};        // by the captured mouse since then, in pixels
};
Lasting<LastPress> lastPress;

constexpr double kQuick = 0.5;  // seconds between two presses

/// Where a finger went down in this frame, as it may have moved on since. Else where the finger is now.
glm::vec2 PressedBy(const Finger& finger) { return finger.wentDown ? finger.pressed : finger.position; }

/// Whether a press is meant for what lies there now. Impatient taps are still meant for what was there
/// before. They are ignored, but only for a short time.
bool IsMeant(const Finger& finger) {
  constexpr double kRow = 1.5;                               // seconds for which taps are ignored at most
  constexpr float kNear = 30;                                // units of the interface
  const glm::vec2 middle = glm::vec2(Window::Size()) / 2.f;  // where a captured mouse stays
  const glm::vec2 place = PressedBy(finger);
  const bool isHeld = Window::IsMouseCaptured() && place == middle;
  const glm::vec2 way = isHeld ? lastPress->turned : place - lastPress->place;
  const double now = clock::Real();
  const bool isSeen = clock::FrameNumber() > lastPress->renewed + 1;
  if ((now >= lastPress->deaf && isSeen) || glm::length(way) >= kNear * Canvas().Scale()) {
    lastPress = LastPress{place, now};
    return true;
  }
  if (finger.wentDown && !isHeld) lastPress->deaf = std::min(now + kQuick, lastPress->time + kRow);
  return false;
}

Ref<Object> underMouse, hovered;

void FollowMouse() {
  static glm::vec2 mouse(-1);  // the mouse's position; unlike a finger it moves while nothing is down
  const Finger& pointer = Input::Pointer();
  if (!pointer.down && pointer.moved != glm::vec2(0)) mouse = pointer.position;
  underMouse = hovered = nullptr;
  if (pointer.position != mouse || Window::IsMouseCaptured()) return;
  const std::vector<Object*> controls = Pointer::ControlsAt(mouse);
  if (controls.empty()) return;
  underMouse = Hearer(controls.front(), kPresses);
  hovered = Hearer(controls.front(), kClicks);
}

}  // namespace

float PointerEvent::Distance() const { return glm::distance(position, pressed) / Canvas().Scale(); }

void Pointer::Tell(Object* object, CallbackKind kind, PointerEvent& event) {
  static const std::map<CallbackKind, Callback> kCallbacks{
      {CallbackKind::PointerDown, &Component::OnPointerDown},
      {CallbackKind::PointerUp, &Component::OnPointerUp},
      {CallbackKind::Click, &Component::OnClick},
      {CallbackKind::DragBegin, &Component::OnDragBegin},
      {CallbackKind::Drag, &Component::OnDrag},
      {CallbackKind::DragEnd, &Component::OnDragEnd}};
  if (!object) return;
  const Callback callback = kCallbacks.at(kind);
  object->Tell(kind, [&](Component& component) {
    if (component.IsRunning()) (component.*callback)(event);
  });
}

void Pointer::BeginDrag(Ref<Object>& taker, PointerEvent& event) {
  event.dragging = true;
  do {
    event._isPassedOn = false;
    Tell(taker, CallbackKind::DragBegin, event);
    if (event._isPassedOn && taker) taker = Hearer(taker->Parent(), kDrags);
  } while (event._isPassedOn && taker);
  event.dragging = static_cast<bool>(taker);
}

std::vector<Object*> Pointer::ControlsAt(const glm::vec2& point) { return Canvas::ControlsAt(point); }

bool Pointer::LetsThrough(const Object& control) {
  return !Hearer(&control, kPresses | kClicks) && Hearer(&control, kDrags);
}

bool Pointer::IsOverControl() { return !ControlsAt(Input::Pointer().position).empty(); }

const Object* UnderMouse() { return underMouse; }

const Object* Hovered() {
  const Button* const button = hovered ? hovered->Find<Button>() : nullptr;
  return !button || button->Interactable ? hovered.Get() : nullptr;
}

void Pointer::SendEvents() {
  FollowMouse();
  lastPress->turned += Input::Look();
  std::erase_if(Touches(), [](const auto& entry) { return entry.second->isOver; });
  const std::vector<Finger> fingers = Input::Fingers();
  for (const Finger& finger : fingers) {
    const std::vector<Object*> controls = ControlsAt(finger.position);
    const bool isDown = finger.down || finger.wentDown;
    const bool isHeard = isDown && !Touches().contains(finger.id) && IsMeant(finger);
    if (isHeard) Touches()[finger.id].reset(new Touch(PressedBy(finger)));
    const auto entry = Touches().find(finger.id);
    if (entry == Touches().end()) continue;
    Touch& touch = *entry->second;
    PointerEvent& event = touch.event;
    event.finger = finger.id;
    event.position = finger.position;
    event.moved = finger.moved;
    event.under = controls.empty() ? nullptr : controls.front();

    Takers& takers = touch.takers;
    if (isHeard) {
      event.taker = takers.press ? takers.press : takers.click;
      Tell(takers.press, CallbackKind::PointerDown, event);
    }
    if (!event.dragging && takers.drag && event.Distance() >= kDragStart) {
      BeginDrag(takers.drag, event);
      touch.isLost = takers.drag && !takers.drag.IsSame(event.taker);
    }
    if (event.dragging && event.moved != glm::vec2(0)) Tell(takers.drag, CallbackKind::Drag, event);
    if (finger.down) continue;
    touch.isOver = true;
    const bool isDragged = event.dragging;
    if (!finger.wentUp) {  // the window lost its focus: the finger is let go over nothing, without a click
      event.dragging = touch.isLost = true;
      event.under = nullptr;
    }
    Tell(takers.press, CallbackKind::PointerUp, event);
    if (takers.click && !touch.isLost && Takers(controls, finger.position).click.IsSame(takers.click))
      Tell(takers.click, CallbackKind::Click, event);
    if (isDragged) Tell(takers.drag, CallbackKind::DragEnd, event);
  }
}

void Pointer::Renew() {
  lastPress->deaf = std::max(lastPress->deaf, lastPress->time + kQuick);
  if (!Touches().empty()) lastPress->renewed = clock::FrameNumber();  // else a key has changed it
}

void Pointer::Press(Object& object) {
  PointerEvent event;
  event.finger = -1;
  event.position = event.pressed = Middle(object);
  event.under = object;
  const Takers takers(object);
  event.taker = takers.press ? takers.press : takers.click;
  Tell(takers.press, CallbackKind::PointerDown, event);
  Tell(takers.press, CallbackKind::PointerUp, event);
  Tell(takers.click, CallbackKind::Click, event);
}

glm::vec2 Pointer::Middle(const Object& object) {
  const Rect* const rect = object.Find<Rect>();
  return rect ? rect->Middle() : object.Position();
}

}  // namespace engine
