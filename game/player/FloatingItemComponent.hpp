// A thing on the water: it bobs, and dips under whatever it drifts against, until it is disabled.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::player {

float SeaLevel();  // the height of the sea without waves

class FloatingItemComponent : public engine::Component {
 public:
  /// Puts the thing on the surface of the sea.
  void Init();
  /// Drifts by `way`, and bobs or dips.
  void Float(const glm::vec3& way);
  bool IsActive() const { return Owner().IsActiveItself(); }
  const glm::vec3& Position() const { return Owner().LocalPosition(); }

  std::string Uid;  // of its kind

 private:
  void OnTriggerEnter(engine::Collider& other) override { Touch(other, true); }
  void OnTriggerLeave(engine::Collider& other) override { Touch(other, false); }
  void OnContactBegin(const engine::Contact& contact) override;
  void OnContactEnd(const engine::Contact& contact) override;

  void Touch(const engine::Collider& other, bool begins);
  /// Whether the current is about to take the thing against a floor.
  bool IsBeforeFloor() const;
  void Swim(float& height, float seconds);

  float _plusDelta = -0.04f;  // metres a second, up or down
  int _touches = 0;           // how many things this one touches; they keep it under water
  bool _up = false;           // the thing comes back to the surface

  FIELDS(FloatingItemComponent)
};

/// A component of the visible child of a floating thing, which moves the child with the waves. Ashore and
/// aboard the child lies as it was authored.
class FloatingLook : public engine::Component {
  void OnCreated() override;
  void OnLateFrame() override;

  float Draught = 0, Nodding = 1;  // metres under the surface; how much the child tilts with the waves
  glm::vec3 _place{0};
  glm::quat _turn{1, 0, 0, 0};
  bool _isAfloat = false;
  FIELDS(FloatingLook, Draught, Nodding)
};

}  // namespace game::player
