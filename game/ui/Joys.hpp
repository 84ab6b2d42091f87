// What the player's hands ask for: axes that stick, touchpad, keyboard and mouse write, and that whoever
// moves or turns something reads in each frame.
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
  engine::Curve _sensitivity{{{0, 0}, {100, 100}}};  // what an input of this size, either way, counts as
  float _value = 0;
  FIELDS(Axis, _sensitivity)
};

class JoysPlayer {
 public:
  struct Button {
    bool JustPressed = false, Pressed = false, Released = false;
  };

  /// Of looking around; the player chooses it.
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
