#include "engine/physics/Physics.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Object.hpp"

namespace engine::physics {
namespace {

bool IsMeant(const CollisionPart& part, LayerMask mask, Triggers triggers) {
  return mask.Has(part.collider.Owner().Layer()) && (triggers == Triggers::Hit || !part.collider.IsTrigger());
}

/// `test` looks for a hit on a way that ends behind the collider: a shorter way is a more exact one.
template <class Test>
std::vector<Hit> Follow(const Ray& ray, float length, const btVector3& half, LayerMask mask,
                        Triggers triggers, Test test) {
  PhysicsWorld& world = PhysicsWorld::Now();
  world.Sync();
  const btVector3 from = ToBullet(ray.from);
  const float speed = glm::length(ray.direction);
  const btVector3 direction = speed > 0 ? ToBullet(ray.direction / speed) : btVector3(0, 0, 0);
  const float reach = speed > 0 ? std::min(length, world.Reach(from)) : 0;

  std::vector<Hit> hits;
  for (CollisionPart* part : world.Along(from, direction * reach, half)) {
    if (!IsMeant(*part, mask, triggers)) continue;
    btVector3 low, high;
    part->proxy->getAabb(low, high);
    const float behind = from.distance((low + high) / 2) + low.distance(high) / 2 + half.length();
    if (const auto hit = test(world, *part, from, direction * std::min(reach, behind))) hits.push_back(*hit);
  }
  std::sort(hits.begin(), hits.end(), [](const Hit& one, const Hit& other) {
    if (one.distance != other.distance) return one.distance < other.distance;
    return PhysicsWorld::PartOf(*one.collider).order < PhysicsWorld::PartOf(*other.collider).order;
  });
  return hits;
}

std::vector<Hit> Sweep(btConvexShape& form, const btVector3& half, const Ray& ray, float length,
                       LayerMask mask, Triggers triggers) {
  return Follow(ray, length, half, mask, triggers,
                [&](PhysicsWorld& world, CollisionPart& part, const btVector3& from, const btVector3& way) {
                  if (const auto start = world.Meet(form, from, part))
                    return std::optional(Hit{&part.collider, start->point, start->normal, 0});
                  return way.fuzzyZero() ? std::nullopt : world.Sweep(part, form, from, way);
                });
}

std::optional<Hit> First(const std::vector<Hit>& hits) {
  if (hits.empty()) return std::nullopt;
  return hits.front();
}

std::vector<Collider*> Colliders(const std::vector<Hit>& hits) {
  std::vector<Collider*> colliders;
  for (const Hit& hit : hits) colliders.push_back(hit.collider);
  return colliders;
}

}  // namespace

std::optional<Hit> Cast(const Ray& ray, float length, LayerMask mask, Triggers triggers) {
  return First(CastAll(ray, length, mask, triggers));
}

std::vector<Hit> CastAll(const Ray& ray, float length, LayerMask mask, Triggers triggers) {
  return Follow(ray, length, {0, 0, 0}, mask, triggers,
                [](PhysicsWorld& world, CollisionPart& part, const btVector3& from, const btVector3& way) {
                  return world.Cast(part, from, way);
                });
}

std::optional<Hit> SweepSphere(float radius, const Ray& ray, float length, LayerMask mask,
                               Triggers triggers) {
  return First(SweepSphereAll(radius, ray, length, mask, triggers));
}

std::vector<Hit> SweepSphereAll(float radius, const Ray& ray, float length, LayerMask mask,
                                Triggers triggers) {
  btSphereShape sphere(radius);
  return Sweep(sphere, btVector3(1, 1, 1) * radius, ray, length, mask, triggers);
}

std::vector<Hit> SweepBoxAll(const Box& box, const glm::vec3& direction, float length, LayerMask mask,
                             Triggers triggers) {
  btBoxShape form(ToBullet(box.half));
  return Sweep(form, ToBullet(box.half), {box.center, direction}, length, mask, triggers);
}

// What a shape touches is what it meets on a way of no length.
std::vector<Collider*> OverlapSphere(const glm::vec3& center, float radius, LayerMask mask,
                                     Triggers triggers) {
  return Colliders(SweepSphereAll(radius, {center, glm::vec3(0)}, 0, mask, triggers));
}

std::vector<Collider*> OverlapBox(const Box& box, LayerMask mask, Triggers triggers) {
  return Colliders(SweepBoxAll(box, glm::vec3(0), 0, mask, triggers));
}

void Advance(const std::function<void()>& step, const std::function<void()>& after) {
  static double due = 0;
  due += clock::Frame();
  // Frames are rounded numbers: six of 1/60 s make five steps, not four.
  while (due > kStep - 1e-5) {
    due -= kStep;
    const clock::PhysicsStep length(kStep);
    if (step) step();
    PhysicsWorld::Now().Step();
    if (after) after();
  }
}

}  // namespace engine::physics
