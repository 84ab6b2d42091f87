#include "engine/physics/PhysicsWorld.hpp"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>

#include "engine/scene/Object.hpp"

namespace engine {
namespace {

constexpr float kNear = 0.02f;  // solid things this close count as touching: bodies rest with a small gap

/// Free bodies are for the library alone; here only proxies count.
CollisionPart* PartBehind(const btBroadphaseProxy* proxy) {
  return static_cast<CollisionPart*>(
      static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
}

void Near(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
  if (!PartBehind(pair.m_pProxy0) || !PartBehind(pair.m_pProxy1))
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

PhysicsWorld& PhysicsWorld::Now() {
  static auto& world = *new PhysicsWorld;
  return world;
}

PhysicsWorld::PhysicsWorld() {
  _world.setGravity({0, -9.81f, 0});
  _world.setForceUpdateAllAabbs(false);  // `Place` does it for what moved
  _dispatcher.setNearCallback(Near);
}

Body* PhysicsWorld::BodyOf(const Object& object) {
  static const ComponentType& type = ComponentType::Of(typeid(Body));
  for (const Object* above = &object; above; above = above->Parent())
    for (const auto& component : above->Components())
      if (&component->Type() == &type && component->IsRunning()) return static_cast<Body*>(component.get());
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
  EndTouches(part);
}

void PhysicsWorld::Change(CollisionPart& part) {
  if (!part.inUse || part.change >= 0) return;
  part.change = static_cast<int>(_changed.size());
  _changed.push_back(&part);
}

void PhysicsWorld::Add(Body& body) {
  _bodies.push_back(&body);
  body._part->rebuild = true;
  for (CollisionPart* part : _parts)
    if (part->collider.Owner().IsBelow(body.Owner())) Change(*part);
}

void PhysicsWorld::Remove(Body& body) {
  std::erase(_bodies, &body);
  TakeOut(*body._part);
  for (CollisionPart* part : _parts) {
    if (part->body != &body) continue;
    part->body = nullptr;
    TakeOut(*part);
    Change(*part);
  }
}

void PhysicsWorld::Change(Body& body) {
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
  for (Body* body : _bodies) {
    BodyPart& part = *body->_part;
    if (std::exchange(part.rebuild, false)) Build(*body);
    if (!std::exchange(part.moved, false) || !part.rigid) continue;
    const Object& object = body->Owner();
    const btTransform place(ToBullet(object.Rotation()),
                            ToBullet(object.Position() + object.Rotation() * part.center));
    part.rigid->setWorldTransform(place);
    part.rigid->setInterpolationWorldTransform(place);
    _world.updateSingleAabb(part.rigid.get());
  }
}

void PhysicsWorld::Place(CollisionPart& part) {
  const Object& object = part.collider.Owner();
  Body* const body = BodyOf(object);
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
  // A jump is no speed that could be passed on to what lies there.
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
  // Named one by one, for the library's own groups keep what code moves apart from what stands.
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

void PhysicsWorld::Build(Body& body) {
  BodyPart& part = *body._part;
  const btVector3 velocity = part.rigid ? part.rigid->getLinearVelocity() : btVector3(0, 0, 0);
  const btVector3 spin = part.rigid ? part.rigid->getAngularVelocity() : btVector3(0, 0, 0);
  TakeOut(part);
  if (body.IsKinematic()) return;

  const Object& object = body.Owner();
  const btTransform own(ToBullet(object.Rotation()), ToBullet(object.Position()));
  struct Piece {
    btTransform place;
    btVector3 middle, half;
    btCollisionShape* form;
  };
  std::vector<Piece> pieces;
  btVector3 center(0, 0, 0);
  float whole = 0, thinnest = 1;
  for (const CollisionPart* collider : _parts) {
    if (collider->body != &body || collider->group != Carried || !collider->shape) continue;
    Piece piece{own.inverseTimes(collider->shape->PlaceOf(collider->collider.Owner())), {}, {}, nullptr};
    piece.form = collider->shape->form.get();
    btVector3 low, high;
    piece.form->getAabb(piece.place, low, high);
    piece.middle = (low + high) / 2;
    piece.half = (high - low) / 2;
    const float volume = std::max(piece.half.x() * piece.half.y() * piece.half.z(), 1e-6f);
    center += piece.middle * volume;
    whole += volume;
    thinnest = std::min({thinnest, piece.half.x(), piece.half.y(), piece.half.z()});
    pieces.push_back(piece);
    part.shapes.push_back(collider->shape);
  }
  if (whole > 0) center /= whole;
  part.center = FromBullet(center);
  part.form = std::make_unique<btCompoundShape>();
  for (Piece& piece : pieces) {
    piece.place.getOrigin() -= center;
    part.form->addChildShape(piece.place, piece.form);
  }

  const float mass = std::max(body.Mass, 0.001f);  // without any it would stand still
  btVector3 inertia(0, 0, 0);
  if (!pieces.empty()) part.form->calculateLocalInertia(mass, inertia);
  btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, part.form.get(), inertia);
  info.m_startWorldTransform = own * At(center);
  info.m_linearDamping = body.Drag;
  info.m_angularDamping = 0.05f;
  part.rigid = std::make_unique<btRigidBody>(info);
  part.rigid->setLinearVelocity(velocity);
  part.rigid->setAngularVelocity(spin);
  part.rigid->setActivationState(DISABLE_DEACTIVATION);  // what it lies on may go away
  if (body.Continuous) {
    part.rigid->setCcdMotionThreshold(thinnest);
    part.rigid->setCcdSweptSphereRadius(thinnest * 0.8f);
  }
  if (!body.Gravity) part.rigid->setFlags(part.rigid->getFlags() | BT_DISABLE_WORLD_GRAVITY);
  _world.addRigidBody(part.rigid.get(), Free, Solid | Free);
}

void PhysicsWorld::TakeOut(BodyPart& part) {
  if (part.rigid) _world.removeRigidBody(part.rigid.get());
  part.rigid.reset();
  part.form.reset();
  part.shapes.clear();
}

void PhysicsWorld::WriteBack(Body& body) {
  BodyPart& part = *body._part;
  if (!part.rigid) return;
  Object& object = body.Owner();
  const btTransform& place = part.rigid->getWorldTransform();
  const glm::quat turn = FromBullet(place.getRotation());
  part.writing = true;
  object.SetPosition(FromBullet(place.getOrigin()) - turn * part.center);
  object.SetRotation(turn);
  object.Position();  // having read it, we hear of the next change
  part.writing = false;
}

void PhysicsWorld::Step() {
  Sync();
  for (Body* body : _bodies) {
    const glm::vec3 force = std::exchange(body->_part->force, glm::vec3(0));
    if (body->_part->rigid) body->_part->rigid->applyCentralForce(ToBullet(force));
  }
  _world.stepSimulation(physics::kStep, 0);
  for (size_t index = 0; index < _bodies.size(); ++index) WriteBack(*_bodies[index]);
  Sync();
  FindTouches();
  ++_step;
  TellTouches();
}

float PhysicsWorld::Reach(const btVector3& from) const {
  btVector3 low, high;
  _broadphase.getBroadphaseAabb(low, high);
  return from.distance((low + high) / 2) + low.distance(high) / 2 + 1;
}

std::vector<CollisionPart*> PhysicsWorld::Along(const btVector3& from, const btVector3& way,
                                                const btVector3& half) {
  struct Finder : btBroadphaseRayCallback {
    std::vector<CollisionPart*> found;
    bool process(const btBroadphaseProxy* proxy) override {
      if (CollisionPart* const part = PartBehind(proxy)) found.push_back(part);
      return true;
    }
  } finder;
  const float length = way.length();
  if (length < 1e-6f) {
    _broadphase.aabbTest(from - half, from + half, finder);
    return finder.found;
  }
  for (int axis = 0; axis < 3; ++axis) {
    finder.m_rayDirectionInverse[axis] = way[axis] == 0 ? BT_LARGE_FLOAT : length / way[axis];
    finder.m_signs[axis] = finder.m_rayDirectionInverse[axis] < 0;
  }
  finder.m_lambda_max = length;
  _broadphase.rayTest(from, from + way, finder, -half, half);
  return finder.found;
}

std::optional<physics::Hit> PhysicsWorld::Cast(CollisionPart& part, const btVector3& from,
                                               const btVector3& way) const {
  const btTransform& place = part.proxy->getWorldTransform();
  const float length = way.length();
  if (part.shape->form->getShapeType() == BOX_SHAPE_PROXYTYPE) {
    // Exact where the library's approximation isn't: along flat boxes.
    const btVector3 half = static_cast<btBoxShape&>(*part.shape->form).getHalfExtentsWithMargin();
    const btVector3 start = place.invXform(from), along = way * place.getBasis();
    float enter = -1, leave = 1;
    btVector3 normal(0, 0, 0);
    for (int axis = 0; axis < 3; ++axis) {
      if (along[axis] == 0) {
        if (std::abs(start[axis]) > half[axis]) return std::nullopt;
        continue;
      }
      const float side = along[axis] > 0 ? -1.f : 1.f;
      leave = std::min(leave, (-side * half[axis] - start[axis]) / along[axis]);
      const float in = (side * half[axis] - start[axis]) / along[axis];
      if (in <= enter) continue;
      enter = in;
      normal.setZero();
      normal[axis] = side;
    }
    if (enter < 0 || enter > leave) return std::nullopt;
    return physics::Hit{&part.collider, FromBullet(from + way * enter), FromBullet(place.getBasis() * normal),
                        enter * length};
  }
  btCollisionWorld::ClosestRayResultCallback result(from, from + way);
  btCollisionWorld::rayTestSingle(At(from), At(from + way), part.proxy.get(), part.shape->form.get(), place,
                                  result);
  if (!result.hasHit()) return std::nullopt;
  return physics::Hit{&part.collider, FromBullet(result.m_hitPointWorld), FromBullet(result.m_hitNormalWorld),
                      result.m_closestHitFraction * length};
}

std::optional<physics::Hit> PhysicsWorld::Sweep(CollisionPart& part, btConvexShape& form,
                                                const btVector3& from, const btVector3& way) const {
  btCollisionWorld::ClosestConvexResultCallback result(from, from + way);
  btCollisionWorld::objectQuerySingle(&form, At(from), At(from + way), part.proxy.get(),
                                      part.shape->form.get(), part.proxy->getWorldTransform(), result, 0);
  if (!result.hasHit()) return std::nullopt;
  return physics::Hit{&part.collider, FromBullet(result.m_hitPointWorld), FromBullet(result.m_hitNormalWorld),
                      result.m_closestHitFraction * way.length()};
}

bool PhysicsWorld::AreTouching(btCollisionObject& one, btCollisionObject& other) {
  if (!one.getCollisionShape()->isConvex() || !other.getCollisionShape()->isConvex())
    return Meet(one, other).has_value();
  // Ten times as fast as asking how deep.
  const auto& form = static_cast<const btConvexShape&>(*one.getCollisionShape());
  const auto& otherForm = static_cast<const btConvexShape&>(*other.getCollisionShape());
  const btTransform &place = one.getWorldTransform(), &otherPlace = other.getWorldTransform();
  btGjkEpaSolver2::sResults result;
  const btVector3 guess = otherPlace.getOrigin() - place.getOrigin();
  return !btGjkEpaSolver2::Distance(&form, place, &otherForm, otherPlace, guess, result) ||
         result.distance <= form.getMargin() + otherForm.getMargin();
}

std::optional<Meeting> PhysicsWorld::Meet(btCollisionObject& one, btCollisionObject& other, float within) {
  struct Deepest : btCollisionWorld::ContactResultCallback {
    const btCollisionObject* one;
    std::optional<Meeting> meeting;
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
      if (point.getDistance() > m_closestDistanceThreshold) return 0;
      if (meeting && meeting->distance <= point.getDistance()) return 0;
      const bool same = first->getCollisionObject() == one;
      const btVector3& where = same ? point.getPositionWorldOnB() : point.getPositionWorldOnA();
      const btVector3 out = same ? point.m_normalWorldOnB : -point.m_normalWorldOnB;
      meeting = {FromBullet(where), FromBullet(out), point.getDistance()};
      return 0;
    }
  } deepest;
  deepest.one = &one;
  deepest.m_closestDistanceThreshold = within;
  _world.contactPairTest(&one, &other, deepest);
  return deepest.meeting;
}

std::optional<Meeting> PhysicsWorld::Meet(btCollisionShape& form, const btVector3& at, CollisionPart& part) {
  btVector3 low, high, partLow, partHigh;
  form.getAabb(At(at), low, high);
  part.proxy->getAabb(partLow, partHigh);
  if (!TestAabbAgainstAabb2(low, high, partLow, partHigh)) return std::nullopt;
  btCollisionObject one;
  one.setCollisionShape(&form);
  one.setWorldTransform(At(at));
  return Meet(one, *part.proxy);
}

bool PhysicsWorld::IsHeard(const CollisionPart& one, const CollisionPart& other) {
  if (one.body && one.body == other.body) return false;
  if (&one.collider.Owner() == &other.collider.Owner()) return false;
  const bool trigger = one.group == Trigger || other.group == Trigger;
  constexpr auto kBit = [](Hook hook) { return static_cast<unsigned>(hook); };
  const unsigned hooks = trigger
                             ? kBit(Hook::TriggerEnter) | kBit(Hook::TriggerStay) | kBit(Hook::TriggerLeave)
                             : kBit(Hook::ContactBegin) | kBit(Hook::ContactEnd);
  const auto hears = [&](const Object& object) {
    for (const auto& component : object.Components())
      if (component->Type().hooks & hooks) return true;
    return false;
  };
  for (const CollisionPart* part : {&one, &other})
    if (hears(part->collider.Owner()) || (part->body && hears(part->body->Owner()))) return true;
  return false;
}

void PhysicsWorld::FindTouches() {
  enum { Unknown, Apart, Touching };
  btBroadphasePairArray& pairs = _broadphase.getOverlappingPairCache()->getOverlappingPairArray();
  for (int index = 0; index < pairs.size(); ++index) {
    int& state = pairs[index].m_internalTmpValue;  // ours, and 0 for a new pair
    CollisionPart* one = PartBehind(pairs[index].m_pProxy0);
    CollisionPart* other = PartBehind(pairs[index].m_pProxy1);
    if (!one || !other) continue;
    if (!IsHeard(*one, *other)) {
      state = Unknown;
      continue;
    }
    const bool trigger = one->group == Trigger || other->group == Trigger;
    if (one->order > other->order) std::swap(one, other);
    const Pair pair{one->order, other->order};
    std::optional<Meeting> meeting;
    if (state == Unknown || one->movedAt == _step || other->movedAt == _step) {
      if (!trigger) meeting = Meet(*one->proxy, *other->proxy, kNear);
      state = meeting || (trigger && AreTouching(*one->proxy, *other->proxy)) ? Touching : Apart;
    }
    if (state == Apart) continue;
    const auto [touch, isNew] = _touches.try_emplace(pair);
    touch->second.seen = _step;
    if (!isNew) continue;
    touch->second.trigger = trigger;
    if (meeting) touch->second.point = meeting->point;
    for (const int side : {0, 1}) {
      const CollisionPart& part = side ? *other : *one;
      touch->second.colliders[side] = &part.collider;
      if (part.body && &part.body->Owner() != &part.collider.Owner())
        touch->second.bodies[side] = part.body->Owner();
    }
  }
}

void PhysicsWorld::TellTouches() {
  std::vector<Pair> ended, begun, staying;
  for (auto& [pair, touch] : _touches) {
    if (touch.seen != _step - 1)
      ended.push_back(pair);
    else if (!touch.told)
      begun.push_back(pair);
    else if (touch.trigger)
      staying.push_back(pair);
  }
  for (const Pair& pair : ended) End(pair);
  const auto tell = [this](const Pair& pair, Event event) {
    const auto touch = _touches.find(pair);
    if (touch == _touches.end()) return;  // a callback before this one ended it
    Tell(pair, Touch(touch->second), event);
  };
  for (const Pair& pair : begun) tell(pair, Event::Begin);
  for (const Pair& pair : staying) tell(pair, Event::Stay);
}

void PhysicsWorld::End(const Pair& pair) {
  const auto ended = _touches.extract(pair);  // a callback may ask for it again
  if (ended) Tell(pair, ended.mapped(), Event::End);
}

void PhysicsWorld::EndTouches(const CollisionPart& part) {
  std::vector<Pair> pairs;
  for (const auto& [pair, touch] : _touches)
    if (pair.first == part.order || pair.second == part.order) pairs.push_back(pair);
  for (const Pair& pair : pairs) End(pair);
}

void PhysicsWorld::Tell(const Pair& pair, const Touch& touch, Event event) {
  constexpr Hook kTriggerHooks[] = {Hook::TriggerEnter, Hook::TriggerStay, Hook::TriggerLeave};
  const Hook hook = touch.trigger           ? kTriggerHooks[static_cast<int>(event)]
                    : event == Event::Begin ? Hook::ContactBegin
                                            : Hook::ContactEnd;
  for (int side = 0; side < 2; ++side) {
    if (event == Event::End && side >= touch.told) return;  // it never heard of the beginning
    if (event == Event::Begin)
      if (const auto known = _touches.find(pair); known != _touches.end()) known->second.told = side + 1;
    Collider& own = *touch.colliders[side];
    Collider& other = *touch.colliders[1 - side];
    const auto call = [&](Component& component) {
      if (event != Event::End && !_touches.contains(pair)) return;  // ended by an earlier callback
      switch (hook) {
        case Hook::TriggerEnter:
          return component.OnTriggerEnter(other);
        case Hook::TriggerStay:
          return component.OnTriggerStay(other);
        case Hook::TriggerLeave:
          return component.OnTriggerLeave(other);
        case Hook::ContactBegin:
          return component.OnContactBegin({&own, &other, touch.point});
        default:
          return component.OnContactEnd({&own, &other, touch.point});
      }
    };
    own.Owner().Tell(hook, call);
    if (Object* const body = touch.bodies[side]) body->Tell(hook, call);
  }
}

}  // namespace engine
