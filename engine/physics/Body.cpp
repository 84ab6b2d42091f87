#include "engine/physics/Body.hpp"

#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Body)

Body::Body() : _part(std::make_unique<BodyPart>()) {}
Body::~Body() = default;

void Body::OnEnabled() { PhysicsWorld::Now().Add(*this); }
void Body::OnDisabled() { PhysicsWorld::Now().Remove(*this); }
void Body::OnMoved() { _part->moved |= !_part->writing; }

void Body::SetKinematic(bool kinematic) {
  if (kinematic == Kinematic) return;
  Kinematic = kinematic;
  PhysicsWorld::Now().Change(*this);
}

void Body::SetGravity(bool gravity) {
  if (gravity == Gravity) return;
  Gravity = gravity;
  PhysicsWorld::Now().Change(*this);
}

void Body::AddForce(const glm::vec3& force) { _part->force += force; }

glm::vec3 Body::Velocity() const {
  PhysicsWorld::Now().Sync();  // the body may have been set free just now
  return _part->rigid ? FromBullet(_part->rigid->getLinearVelocity()) : glm::vec3(0);
}

}  // namespace engine
