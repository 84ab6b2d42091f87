// Walks an enemy to where its brain sends it: around obstacles and past other enemies, over ladders and
// through doors.
#pragma once

#include "engine/navigation/NavMesh.hpp"
#include "engine/physics/RigidBody.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/EnemyInterfaces.hpp"

namespace game::enemies {

class EnemyFabric;

/// The vector without its height.
inline glm::vec3 Flat(const glm::vec3& way) { return {way.x, 0, way.z}; }

class Mover : public engine::Component, public IMover {
 public:
  void Inject(core::Swimming& swimming, EnemyFabric& enemies);

  void Initialize(IMoveController& controller, float speed) override;
  void SetPoint(const glm::vec3& point) override;
  void SetMinDistance(float distance) override { _minDistance = distance; }
  void SetPause(bool pause) override { _isPause = pause; }
  void Stop() override;

 private:
  void OnCreated() override { _character = Owner().Find<engine::CharacterController>(); }
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;

  void OnSwimming(bool isSwimming) { _isPlayerSwimming = isSwimming; }
  void LookAround();
  bool IsFar();
  void SetInMove(bool inMove);
  void Search();
  void Walk(float seconds);
  void ClimbTo(const glm::vec3& point, float seconds);
  /// The push that keeps the enemy apart from other walkers. With a `course`, also the push that leads the
  /// enemy past them.
  glm::vec3 Evade(const glm::vec3& course) const;
  /// The push away from a prey that is too near to fight.
  glm::vec3 StepBack() const;
  void Go(const glm::vec3& way);
  glm::vec2 Slope() const;
  float Radius() const { return _radius * Owner().Scale().x; }
  float Room() const;  // metres that the body needs beside walls, beyond the room that the mesh leaves

  float _minDistance = 1;  // metres to the goal, within which the enemy has arrived
  float _radius = 0.3f;    // half the body's width
  float _turnSpeed = 300;  // degrees a second
  float _aside = 1.5f;     // metres that `LookAround` may move the enemy onto walkable ground; 0: never
  bool _leans = false;     // tilts with the ground, as bodies on more than two legs do
  FIELDS(Mover, _minDistance, _radius, _turnSpeed, _aside, _leans)

  EnemyFabric* _enemies = nullptr;
  engine::Ref<IMoveController> _controller;
  engine::Ref<engine::CharacterController> _character;
  float _speed = 1, _pace = 0;  // metres a second: the usual speed, and the present speed
  glm::vec2 _lean{0};           // the body's present pitch and roll, in degrees
  glm::vec3 _point{0};
  std::shared_ptr<engine::NavMesh> _ground;  // the mesh for which `LookAround` has run
  std::vector<glm::vec3> _way;               // the points of the enemy's way that still lie ahead
  double _nextSearch = 0;
  bool _isBetween = false;  // on a ladder or in a door, where the mesh has a gap
  bool _hasPoint = false, _inMove = false, _isPause = false, _isStanding = false, _isPlayerSwimming = false;
};

}  // namespace game::enemies
