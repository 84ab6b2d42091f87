// What a thumb steers with: a stick to walk and an area to look around. Keyboard and mouse steer through them
// too, so a listener gets the input of all of them.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/interface/Controls.hpp"

namespace game::ui {

struct IJoypad {
  using Turn = std::function<void(float)>;

  virtual ~IJoypad() = default;
  virtual void Listen(Turn x, Turn y) = 0;
  virtual void Unlisten() = 0;
};

/// Reports the way to walk: each axis is -1 to 1, and the vector of both is never longer than 1. W, A, S, D
/// and the arrows move the stick, too.
class UIStick : public engine::Component, public IJoypad {
 public:
  void Listen(Turn x, Turn y) override;
  void Unlisten() override;
  void StopMove();  // lets the stick go, and reports 0 for both axes

  /// A finger has pressed the stick, or keys move it. Keys fire this in every frame.
  engine::Signal<> OnTouch;

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void Touch();
  void FollowKeys();
  void Report();
  void Show(const glm::vec2& move);

  float _radius = 80;                       // how far the knob goes
  engine::Ref<engine::Group> _touchObject;  // by default this object's group
  engine::Ref<engine::Rect> _touchTransform;
  engine::Ref<engine::Object> _stick;
  engine::Ref<engine::Object> _tutorElements;
  Turn _axisX, _axisY;
  engine::Ref<engine::PointerEvent> _finger;  // the finger that steers
  bool _keys = false;
  glm::vec2 _move{0};
  FIELDS(UIStick, _radius, _touchObject, _stick, _tutorElements)
};

/// Reports in each frame how far a finger was dragged on this area, or how far the captured mouse moved.
class UITouchpad : public engine::Component, public IJoypad {
 public:
  void Inject(engine::AppFocused* focused);

  void Listen(Turn x, Turn y) override;
  void Unlisten() override;
  void SetSence(float sence) { _sens = sence; }
  void StopMove();
  /// Lets the finger that holds a button turn the view as well.
  void OnActivityPresed(engine::PointerEvent& eventData);

  std::function<void()> OnTouch;  // runs when a finger on a button begins to turn the view

 private:
  void OnFrame() override;
  void OnDrag(engine::PointerEvent& event) override { _eventData = event; }
  void OnDragEnd(engine::PointerEvent&) override { _eventData = nullptr; }
  void OnFocused(bool focused);
  void Report(const glm::vec2& move);

  float _sens = 0.03f;  // for each pixel
  Turn _axisX, _axisY;
  engine::Ref<engine::PointerEvent> _eventData;
  FIELDS(UITouchpad, _sens)
};

}  // namespace game::ui
