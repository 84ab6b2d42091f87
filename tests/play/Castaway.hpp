// The player: a body that walks, jumps, swims and climbs out, and its eyes.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/physics/Body.hpp"
#include "engine/scene/Component.hpp"

namespace first_scene {

class Castaway : public engine::Component {
 public:
  bool IsSwimming() const { return _swimming; }

 private:
  void OnCreated() override;
  void OnFrame() override;

  void Turn();
  void Move(float seconds);
  /// The speed that the keys ask for, along the ground.
  glm::vec3 Wish() const;
  bool IsEdgeAhead(const glm::vec3& wish) const;
  void Float(float seconds);
  void Fall(float seconds);
  void Enter(bool water);
  void Sway(float seconds);

  engine::Ref<engine::Camera> Eyes;
  engine::Ref<engine::Particles> Splash;
  engine::Ref<engine::Water> Sea;
  engine::ClipRef Step, Stroke, Plunge;
  float Walk = 3, Swim = 1.7f, Jump = 5, Gravity = 16;
  float Sensitivity = 0.12f;  // degrees a pixel

  engine::Walker* _body = nullptr;
  engine::AudioSource* _sounds = nullptr;
  glm::vec3 _speed{0};
  float _yaw = 0, _pitch = 0;
  float _way = 0;   // in steps, from one foot to the other
  float _sway = 0;  // how much the head moves with them, 0 to 1
  float _dip = 0;   // how far the knees give way after a landing
  bool _swimming = false, _climbing = false;

  FIELDS(Castaway, Eyes, Splash, Sea, Step, Stroke, Plunge, Walk, Swim, Jump, Gravity, Sensitivity)
};

}  // namespace first_scene
