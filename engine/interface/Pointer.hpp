// How presses, drags and clicks reach objects: controls first, then colliders under the pointer. An event
// goes to the front object that takes the pointer, and from there up to the nearest parent that has the
// callback. A control that only hears drags lets presses and clicks through to what lies behind it.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/base/Ref.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

/// The press of one finger. It is brought up to date in each frame until the finger is up, so that code can
/// keep a reference to it.
struct PointerEvent : Alive {
  int finger = 0;
  glm::vec2 position{0}, pressed{0};  // in pixels from the bottom left
  glm::vec2 moved{0};                 // since the last frame; 0 when still
  Ref<Object> taker;                  // the object that takes the press
  Ref<Object> under;                  // the front control under the pointer now
  bool dragging = false;  // somebody takes the drag; a button under a scrolling finger should not act

  /// How far the finger has moved since the press, in units of the interface: fingers are as large on any
  /// screen.
  float Distance() const;

  /// Called in `OnDragBegin`, gives the drag to the next parent that hears drags.
  void PassOn() { _isPassedOn = true; }

 private:
  friend class Pointer;
  bool _isPassedOn = false;
};

class Pointer {
 public:
  /// Controls under a point that take the pointer, the front one first.
  static std::vector<Object*> ControlsAt(const glm::vec2& point);
  static bool IsOverControl();
  /// Whether a control only hears drags, and leaves presses and clicks to what lies behind it.
  static bool LetsThrough(const Object& control);
  /// Presses an object without any finger: down, up and click.
  static void Press(Object& object);
  /// Tells that something else now lies under the finger, such as a new window. For a moment, quick presses
  /// that go on at the same place are ignored, as they were meant for what lay there before.
  static void Renew();

  static inline constexpr float kDragStart = 10;  // of PointerEvent::Distance()

  // For the frame loop.
  static void SendEvents();

 private:
  static void Tell(Object* object, CallbackKind kind, PointerEvent& event);
  static void BeginDrag(Ref<Object>& taker, PointerEvent& event);
  static glm::vec2 Middle(const Object& object);
};

}  // namespace engine
