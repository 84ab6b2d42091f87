// Queries of the physics about single colliders.
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>

#include "engine/physics/PhysicsWorld.hpp"

namespace engine {
namespace {

struct Entry {
  float after;  // part of the path
  btVector3 normal;
};

/// Where a path enters a box. The library only approximates that, which goes wrong along flat boxes.
std::optional<Entry> EnterBox(const btBoxShape& box, const btVector3& from, const btVector3& way) {
  const btVector3 half = box.getHalfExtentsWithMargin();
  Entry entry{-1, {0, 0, 0}};
  float leave = 1;
  for (int axis = 0; axis < 3; ++axis) {
    if (way[axis] == 0) {
      if (std::abs(from[axis]) > half[axis]) return std::nullopt;
      continue;
    }
    const float side = way[axis] > 0 ? -1.f : 1.f;
    leave = std::min(leave, (-side * half[axis] - from[axis]) / way[axis]);
    const float after = (side * half[axis] - from[axis]) / way[axis];
    if (after <= entry.after) continue;
    entry = {after, {0, 0, 0}};
    entry.normal[axis] = side;
  }
  if (entry.after < 0 || entry.after > leave) return std::nullopt;
  return entry;
}

}  // namespace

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
      if (CollisionPart* const part = PartOf(*proxy)) found.push_back(part);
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

std::optional<physics::Hit> PhysicsWorld::Raycast(CollisionPart& part, const btVector3& from,
                                                  const btVector3& way) const {
  const btTransform& place = part.proxy->getWorldTransform();
  const float length = way.length();
  if (part.shape->form->getShapeType() == BOX_SHAPE_PROXYTYPE) {
    const auto entry =
        EnterBox(static_cast<btBoxShape&>(*part.shape->form), place.invXform(from), way * place.getBasis());
    if (!entry) return std::nullopt;
    return physics::Hit{&part.collider, FromBullet(from + way * entry->after),
                        FromBullet(place.getBasis() * entry->normal), entry->after * length};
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
  // This takes a tenth of the time of finding out how deep they overlap.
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

}  // namespace engine
