// What physics moves: free bodies, and the capsule that walks.
#pragma once

#include "engine/physics/Collider.hpp"

namespace engine {

/// Makes its object fall and be pushed about, with every collider on the object and below it.
class RigidBody : public Component {
 public:
  RigidBody();
  ~RigidBody() override;

  void SetKinematic(bool kinematic);  // only code moves it; it still meets everything
  bool IsKinematic() const { return Kinematic; }
  void SetGravity(bool gravity);
  void AddForce(const glm::vec3& force);  // for one physics step
  glm::vec3 Velocity() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnMoved() override;

  friend struct PhysicsWorld;
  std::unique_ptr<struct BodyPart> _part;
  float Mass = 1, Drag = 0;
  bool Kinematic = false, Gravity = true;

  FIELDS(RigidBody, Mass, Drag, Kinematic, Gravity)
};

/// A capsule that `Move` moves until solid things stop it. It climbs low steps and has no gravity of its own.
/// It is a collider too: others hit it, and triggers notice it.
class CharacterController : public Collider {
 public:
  /// Moves by as much of `way` as the world allows, after coming out of what has moved into it.
  void Move(const glm::vec3& way);
  bool IsGrounded() const { return _grounded; }            // the last move touched something below
  Collider* Ground() const { return _ground; }             // what the last move stood on, or null
  const glm::vec3& Velocity() const { return _velocity; }  // how fast the last move really was

 private:
  std::unique_ptr<Shape> MakeShape() const override;

  glm::vec3 Center{0};
  float Radius = 0.5f, Height = 2, StepHeight = 0.3f, Slope = 45;
  bool _grounded = false;
  Ref<Collider> _ground;
  glm::vec3 _velocity{0};

  FIELDS_AFTER(Collider, CharacterController, Center, Radius, Height, StepHeight, Slope)
};

}  // namespace engine
