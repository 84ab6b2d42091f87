// What the player wants to do, as axes and buttons. Stick, touchpad, keyboard and mouse write them, and the
// code that moves the player or turns the view reads them in each frame.
#pragma once

#include <cmath>

#include "engine/base/Color.hpp"

namespace game::ui {

struct IAxis {
  virtual ~IAxis() = default;
  virtual float Value() const = 0;
  virtual void Set(float value) = 0;
};

class Axis : public IAxis {
 public:
  float Value() const override { return _sensitivity.At(std::abs(_value)) * (_value < 0 ? -1.f : 1.f); }
  void Set(float value) override { _value = value; }

 private:
  engine::Curve _sensitivity{{{0, 0}, {100, 100}}};  // from the size of the input to that of `Value`
  float _value = 0;
  FIELDS(Axis, _sensitivity)
};

class JoysPlayer {
 public:
  struct Button {
    bool JustPressed = false, Pressed = false, Released = false;
  };

  /// How fast the player turns the view, as set in the options.
  float Sensitivity() const { return _sensitivity; }
  void SetSensitivity(float sensitivity) { _sensitivity = sensitivity; }

  Axis Pitch, Yaw;
  Axis Straight, Sideways, Sprint;
  Button Jump, Crouch, AutoAim;

 private:
  float _sensitivity = 1;
  FIELDS(JoysPlayer, _sensitivity, Pitch, Yaw, Straight, Sideways, Sprint)
};

/// The asset "JoysPlayerSettings": one for the whole run.
class JoysPlayerSettings {
 public:
  JoysPlayer& Joys() { return _joys; }

 private:
  JoysPlayer _joys;
  FIELDS(JoysPlayerSettings, _joys)
};

}  // namespace game::ui
