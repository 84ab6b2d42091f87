#include "engine/input/Input.hpp"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>
#include <set>
#include <utility>

#include "engine/base/Clock.hpp"

namespace engine {
namespace {

/// What a device did since the last frame. `source` is what can be down: a key, a button or a finger.
struct Event {
  std::string source;
  std::function<void()> apply;
  enum { Moves, GoesDown, GoesUp } what = Moves;
  double waitsSince = INFINITY;  // when it first had to wait for others before it
  glm::vec2 place{0};            // where it goes down or up
  bool isQuick = false;          // goes up in the same frame in which it goes down
};

using Names = std::set<std::string, std::less<>>;

struct State {
  std::vector<Event> waiting;
  Names down, wentDown, wentUp;  // keys and buttons
  bool areKeysResting = false;
  std::string last, struck, tapped;
  std::string typed;
  std::vector<Finger> fingers;
  Finger pointer;
  glm::vec2 pressed{0};  // where the last press was
  glm::vec2 aim{0};      // where the pointer is after all that still waits
  glm::vec2 look{0};
  float wheel = 0;
  bool isByTouch = false;
};
State now;

std::string ButtonName(int button) { return "button " + std::to_string(button); }
std::string FingerName(int id) { return "finger " + std::to_string(id); }

void Switch(const std::string& name, bool down) {
  if (!(down ? now.down.insert(name).second : now.down.erase(name) > 0)) return;
  (down ? now.wentDown : now.wentUp).insert(name);
  if (down) {
    const bool isWithShift = now.down.contains("Left Shift") || now.down.contains("Right Shift");
    now.struck = name;
    now.last = isWithShift ? "" : name;
  }
  if (!down && now.last == name) now.tapped = name;
}

Finger* FindFinger(int id) {
  const auto finger = std::find_if(now.fingers.begin(), now.fingers.end(),
                                   [=](const Finger& each) { return each.id == id && each.down; });
  return finger == now.fingers.end() ? nullptr : &*finger;
}

void MoveTo(Finger& finger, const glm::vec2& position) {
  finger.moved += position - finger.position;
  finger.position = position;
}

void Press(int id, const glm::vec2& position) {
  if (FindFinger(id)) return;
  now.pressed = position;
  now.fingers.push_back(
      {.id = id, .position = position, .pressed = position, .down = true, .wentDown = true});
}

void Release(int id, const glm::vec2& position) {
  Finger* const finger = FindFinger(id);
  if (!finger) return;
  MoveTo(*finger, position);
  finger->down = false;
  finger->wentUp = true;
}

/// Lets clicks that wait for others at the same place take only one frame, or a slow machine couldn't keep
/// up. Leaves out those that have waited for long: the machine would go on clicking after the player.
void HurryClicks() {
  constexpr double kLate = 0.5;  // seconds
  constexpr float kNear = 30;    // pixels
  glm::vec2 before = now.pressed;
  for (auto press = now.waiting.begin(); press != now.waiting.end();) {
    const bool isClick = press->what == Event::GoesDown &&
                         (press->source.starts_with("finger") || press->source.starts_with("button"));
    const bool isAgain = isClick && glm::distance(std::exchange(before, press->place), press->place) < kNear;
    const auto release = std::find_if(press, now.waiting.end(), [&](const Event& each) {
      return each.what == Event::GoesUp && each.source == press->source;
    });
    const bool isTap =  // a drag is always meant
        release != now.waiting.end() && glm::distance(release->place, press->place) < kNear;
    if (isAgain && isTap && clock::Real() - press->waitsSince >= kLate) {
      now.waiting.erase(release);
      press = now.waiting.erase(press);
    } else {
      if (isAgain && isTap) release->isQuick = press->source.starts_with("finger");
      ++press;
    }
  }
}

/// The pointer is the first finger, and keeps its place when that is up. Of a click that is whole in one
/// frame the pointer shows only the end: the click has acted before anybody asks, and a press would close
/// what has just opened.
void FollowFirstFinger() {
  const auto first = std::find_if(now.fingers.begin(), now.fingers.end(),
                                  [](const Finger& finger) { return finger.id == 0; });
  if (first == now.fingers.end()) return;
  now.pointer = *first;
  if (!first->wentDown || !first->wentUp) return;
  now.pointer.wentDown = false;
  now.pointer.moved = {0, 0};
}

void Wait(std::string source, std::function<void()> apply) {
  now.waiting.push_back({std::move(source), std::move(apply)});
}
void WaitToSwitch(std::string source, bool down, const glm::vec2& place, std::function<void()> apply) {
  now.waiting.push_back({.source = std::move(source),
                         .apply = std::move(apply),
                         .what = down ? Event::GoesDown : Event::GoesUp,
                         .place = place});
}

}  // namespace

void Input::BeginFrame() {
  now.wentDown.clear();
  now.wentUp.clear();
  now.typed.clear();
  now.struck.clear();
  now.tapped.clear();
  now.look = {0, 0};
  now.wheel = 0;
  std::erase_if(now.fingers, [](const Finger& finger) { return !finger.down; });
  now.pointer.wentDown = now.pointer.wentUp = false;
  now.pointer.moved = {0, 0};
  for (Finger& finger : now.fingers) {
    finger.wentDown = false;
    finger.moved = {0, 0};
  }

  // A quick tap goes down in one frame and up in the next, so that nobody misses it. A finger or mouse that
  // was let go stays in place for that frame, even if it has moved on.
  Names switched, held;
  for (Event& event : std::exchange(now.waiting, {})) {
    const bool isSecond = event.what != Event::Moves && !switched.insert(event.source).second;
    if (isSecond && !event.isQuick) held.insert(event.source);
    if (held.contains(event.source)) {
      event.waitsSince = std::min(event.waitsSince, clock::Real());
      now.waiting.push_back(std::move(event));
      continue;
    }
    event.apply();
    if (event.what == Event::GoesUp) held.insert(event.source);
  }
  HurryClicks();
  FollowFirstFinger();
}

bool Input::IsDown(Key key) { return !now.areKeysResting && IsHeld(key); }
bool Input::IsHeld(Key key) { return now.down.contains(key); }
bool Input::WentDown(Key key) { return now.wentDown.contains(key); }
bool Input::WentUp(Key key) { return now.wentUp.contains(key); }
bool Input::WasTapped(Key key) { return now.tapped == key; }
const std::string& Input::Struck() { return now.struck; }
const std::string& Input::Typed() { return now.typed; }

const std::vector<Finger>& Input::Fingers() { return now.fingers; }
const Finger& Input::Pointer() { return now.pointer; }
glm::vec2 Input::Look() { return now.look; }
float Input::Wheel() { return now.wheel; }

void Input::PressKey(Key key, bool down) {
  const std::string name(key);
  WaitToSwitch(name, down, now.aim, [=] { Switch(name, down); });
}

void Input::Type(const std::string& text) {
  Wait("", [=] { now.typed += text; });
}

void Input::MovePointer(const glm::vec2& position) { MoveFinger(0, position); }

void Input::MoveLook(const glm::vec2& pixels) {
  Wait("", [=] { now.look += pixels; });
}

void Input::PressButton(int button, bool down) {
  if (button == 0) {
    WaitToSwitch(FingerName(0), down, now.aim,
                 [=] { down ? Press(0, now.pointer.position) : Release(0, now.pointer.position); });
  } else {
    PressKey(ButtonName(button), down);
  }
}

void Input::MoveWheel(float notches) {
  Wait("", [=] { now.wheel += notches; });
}

void Input::PressFinger(int id, const glm::vec2& position, bool down) {
  WaitToSwitch(FingerName(id), down, position, [=] { down ? Press(id, position) : Release(id, position); });
}

void Input::MoveFinger(int id, const glm::vec2& position) {
  if (id == 0) now.aim = position;
  Wait(FingerName(id), [=] {
    if (Finger* const finger = FindFinger(id)) MoveTo(*finger, position);
    if (id == 0) MoveTo(now.pointer, position);
  });
}

bool Input::IsByTouch() { return now.isByTouch; }
void Input::SetByTouch(bool on) { now.isByTouch = on; }

void Input::RestKeys(bool on) {
  Wait("", [=] {
    now.areKeysResting = on;
    now.last.clear();  // Alt+Tab is no tap of Alt
  });
}

void Input::ReleaseAll() {
  now.waiting.clear();
  RestKeys(false);
  Wait("", [] {
    now.down.clear();
    for (Finger& finger : now.fingers) finger.down = false;
  });
}

}  // namespace engine
