#include "engine/physics/PhysicsWorld.hpp"

#include <algorithm>

namespace engine {
namespace {

/// Leaves out pairs of proxies, as only free bodies push. `FindContacts` finds what proxies touch.
void Near(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
  if (!PhysicsWorld::PartOf(*pair.m_pProxy0) || !PhysicsWorld::PartOf(*pair.m_pProxy1))
    btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

}  // namespace

btTransform Collider::Shape::PlaceOf(const Object& object) const {
  const glm::quat turn = upright ? glm::quat(1, 0, 0, 0) : object.Rotation();
  return btTransform(ToBullet(turn), ToBullet(object.Position() + turn * center));
}

CollisionPart::CollisionPart(Collider& collider)
    : collider(collider), order([] {
        static int made = 0;
        return ++made;
      }()) {}

Counts PhysicsWorld::Count() const {
  return {{"colliders", _parts.size()}, {"bodies", _bodies.size()}, {"touches", _contacts.size()}};
}

const Tally kPhysics("in the physics", [] { return PhysicsWorld::Now().Count(); });

PhysicsWorld& PhysicsWorld::Now() {
  static auto& world = *new PhysicsWorld;
  return world;
}

PhysicsWorld::PhysicsWorld() {
  _world.setGravity({0, -9.81f, 0});
  _world.setForceUpdateAllAabbs(false);  // `Place` updates what has moved
  _dispatcher.setNearCallback(Near);
}

RigidBody* PhysicsWorld::BodyOf(const Object& object) {
  static const ComponentType& type = ComponentType::Of(typeid(RigidBody));
  for (const Object* above = &object; above; above = above->Parent())
    for (const auto& component : above->Components())
      if (&component->Type() == &type && component->IsRunning())
        return static_cast<RigidBody*>(component.get());
  return nullptr;
}

void PhysicsWorld::Add(CollisionPart& part) {
  part.inUse = true;
  _parts.push_back(&part);
  Change(part);
}

void PhysicsWorld::Remove(CollisionPart& part) {
  if (!std::exchange(part.inUse, false)) return;
  std::erase(_parts, &part);
  if (part.change >= 0) _changed[std::exchange(part.change, -1)] = nullptr;
  TakeOut(part);
  part.body = nullptr;
  EndContacts(part);
}

void PhysicsWorld::Change(CollisionPart& part) {
  if (!part.inUse || part.change >= 0) return;
  part.change = static_cast<int>(_changed.size());
  _changed.push_back(&part);
}

void PhysicsWorld::Add(RigidBody& body) {
  _bodies.push_back(&body);
  body._part->rebuild = true;
  for (CollisionPart* part : _parts)
    if (part->collider.Owner().IsBelow(body.Owner())) Change(*part);
}

void PhysicsWorld::Remove(RigidBody& body) {
  std::erase(_bodies, &body);
  TakeOut(*body._part);
  for (CollisionPart* part : _parts) {
    if (part->body != &body) continue;
    part->body = nullptr;
    TakeOut(*part);
    Change(*part);
  }
}

void PhysicsWorld::Change(RigidBody& body) {
  body._part->rebuild = true;
  for (CollisionPart* part : _parts)
    if (part->body == &body) Change(*part);
}

void PhysicsWorld::Sync() {
  for (size_t index = 0; index < _changed.size(); ++index) {
    CollisionPart* const part = _changed[index];
    if (!part) continue;
    part->change = -1;
    Place(*part);
  }
  _changed.clear();
  for (RigidBody* body : _bodies) {
    BodyPart& part = *body->_part;
    if (std::exchange(part.rebuild, false)) Build(*body);
    if (!std::exchange(part.moved, false) || !part.rigid) continue;
    const btTransform place = PlaceOf(*body);
    part.rigid->setWorldTransform(place);
    part.rigid->setInterpolationWorldTransform(place);
    _world.updateSingleAabb(part.rigid.get());
  }
}

void PhysicsWorld::Place(CollisionPart& part) {
  const Object& object = part.collider.Owner();
  RigidBody* const body = BodyOf(object);
  const int group = part.collider.IsTrigger() ? Trigger : body && !body->IsKinematic() ? Carried : Solid;
  part.movedAt = _step;
  if (!part.proxy || part.reshaped || part.scale != object.Scale() || part.body != body ||
      part.group != group) {
    TakeOut(part);
    part.scale = object.Scale();
    part.body = body;
    part.group = group;
    return Build(part);
  }
  const btTransform place = part.shape->PlaceOf(object);
  // Forgets the old place after a jump. Else the collider would fling away what lies at the new one.
  if (place.getOrigin().distance2(part.proxy->getWorldTransform().getOrigin()) > 1)
    part.proxy->setInterpolationWorldTransform(place);
  part.proxy->setWorldTransform(place);
  part.proxy->activate(true);
  _world.updateSingleAabb(part.proxy.get());
}

void PhysicsWorld::Build(CollisionPart& part) {
  part.reshaped = false;
  part.shape = part.collider.MakeShape();
  if (!part.shape) return;
  btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, part.shape->form.get());
  info.m_startWorldTransform = part.shape->PlaceOf(part.collider.Owner());
  part.proxy = std::make_unique<btRigidBody>(info);
  part.proxy->setUserPointer(&part);
  part.proxy->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT |
                                (part.group == Trigger ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0));
  // Names each group, as the library's defaults would keep things that code moves apart from things that
  // stand.
  const int meets = Solid | Trigger | Carried | (part.group == Solid ? Free : 0);
  _world.addRigidBody(part.proxy.get(), part.group, meets);
  if (part.group == Carried) part.body->_part->rebuild = true;
}

void PhysicsWorld::TakeOut(CollisionPart& part) {
  if (part.proxy) _world.removeRigidBody(part.proxy.get());
  part.proxy.reset();
  part.shape.reset();
  if (part.group == Carried && part.body) part.body->_part->rebuild = true;
}

void PhysicsWorld::Build(RigidBody& body) {
  BodyPart& part = *body._part;
  const btVector3 velocity = part.rigid ? part.rigid->getLinearVelocity() : btVector3(0, 0, 0);
  const btVector3 spin = part.rigid ? part.rigid->getAngularVelocity() : btVector3(0, 0, 0);
  TakeOut(part);
  if (body.IsKinematic()) return;

  PutTogether(body);
  const float mass = std::max(body.Mass, 0.001f);  // a body without mass would stand still
  btVector3 inertia(0, 0, 0);
  if (!part.shapes.empty()) part.form->calculateLocalInertia(mass, inertia);
  btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, part.form.get(), inertia);
  info.m_startWorldTransform = PlaceOf(body);
  info.m_linearDamping = body.Drag;
  info.m_angularDamping = 0.05f;
  part.rigid = std::make_unique<btRigidBody>(info);
  part.rigid->setLinearVelocity(velocity);
  part.rigid->setAngularVelocity(spin);
  part.rigid->setActivationState(DISABLE_DEACTIVATION);  // asleep it would hang in the air without ground
  if (!body.Gravity) part.rigid->setFlags(part.rigid->getFlags() | BT_DISABLE_WORLD_GRAVITY);
  _world.addRigidBody(part.rigid.get(), Free, Solid | Free);
}

void PhysicsWorld::PutTogether(RigidBody& body) {
  BodyPart& part = *body._part;
  part.center = glm::vec3(0);
  const btTransform own = PlaceOf(body);
  part.form = std::make_unique<btCompoundShape>();
  btVector3 center(0, 0, 0);
  float whole = 0;
  for (const CollisionPart* collider : _parts) {
    if (collider->body != &body || collider->group != Carried || !collider->shape) continue;
    const btTransform place = own.inverseTimes(collider->shape->PlaceOf(collider->collider.Owner()));
    btVector3 low, high;
    collider->shape->form->getAabb(place, low, high);
    const btVector3 half = (high - low) / 2;
    const float volume = std::max(half.x() * half.y() * half.z(), 1e-6f);
    center += (low + high) / 2 * volume;
    whole += volume;
    part.form->addChildShape(place, collider->shape->form.get());
    part.shapes.push_back(collider->shape);
  }
  if (whole > 0) center /= whole;
  for (int child = 0; child < part.form->getNumChildShapes(); ++child) {
    btTransform place = part.form->getChildTransform(child);
    place.getOrigin() -= center;
    part.form->updateChildTransform(child, place);
  }
  part.center = FromBullet(center);
}

btTransform PhysicsWorld::PlaceOf(const RigidBody& body) {
  const Object& object = body.Owner();
  return btTransform(ToBullet(object.Rotation()),
                     ToBullet(object.Position() + object.Rotation() * body._part->center));
}

void PhysicsWorld::TakeOut(BodyPart& part) {
  if (part.rigid) _world.removeRigidBody(part.rigid.get());
  part.rigid.reset();
  part.form.reset();
  part.shapes.clear();
}

void PhysicsWorld::WriteBack(RigidBody& body) {
  BodyPart& part = *body._part;
  if (!part.rigid) return;
  Object& object = body.Owner();
  const btTransform& place = part.rigid->getWorldTransform();
  const glm::quat turn = FromBullet(place.getRotation());
  part.writing = true;
  object.SetPosition(FromBullet(place.getOrigin()) - turn * part.center);
  object.SetRotation(turn);
  object.Position();  // `OnMoved` comes again only once the new place was read
  part.writing = false;
}

void PhysicsWorld::Step() {
  Sync();
  for (RigidBody* body : _bodies) {
    const glm::vec3 force = std::exchange(body->_part->force, glm::vec3(0));
    if (body->_part->rigid) body->_part->rigid->applyCentralForce(ToBullet(force));
  }
  _world.stepSimulation(physics::kStep, 0);
  for (size_t index = 0; index < _bodies.size(); ++index) WriteBack(*_bodies[index]);
  Sync();
  FindContacts();
  ++_step;
  TellContacts();
}

}  // namespace engine
