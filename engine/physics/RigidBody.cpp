#include "engine/physics/RigidBody.hpp"

#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(RigidBody)

RigidBody::RigidBody() : _part(std::make_unique<BodyPart>()) {}
RigidBody::~RigidBody() = default;

void RigidBody::OnEnabled() { PhysicsWorld::Now().Add(*this); }
void RigidBody::OnDisabled() { PhysicsWorld::Now().Remove(*this); }
void RigidBody::OnMoved() { _part->moved |= !_part->writing; }

void RigidBody::SetKinematic(bool kinematic) {
  if (kinematic == Kinematic) return;
  Kinematic = kinematic;
  PhysicsWorld::Now().Change(*this);
}

void RigidBody::SetGravity(bool gravity) {
  if (gravity == Gravity) return;
  Gravity = gravity;
  PhysicsWorld::Now().Change(*this);
}

void RigidBody::AddForce(const glm::vec3& force) { _part->force += force; }

glm::vec3 RigidBody::Velocity() const {
  PhysicsWorld::Now().Sync();  // the body may have been set free just now
  return _part->rigid ? FromBullet(_part->rigid->getLinearVelocity()) : glm::vec3(0);
}

}  // namespace engine
