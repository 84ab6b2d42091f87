#include "engine/physics/Physics.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Object.hpp"

namespace engine::physics {
namespace {

struct Choice {
  LayerMask mask;
  Triggers triggers;

  bool Has(const Collider& collider) const {
    return mask.Has(collider.Owner().Layer()) && (triggers == Triggers::Hit || !collider.IsTrigger());
  }
};

struct Question {
  Ray ray;
  float length;
  Choice among;
  bool nearest = false;  // only the nearest hit is wanted
};

/// All hits of a question. `test` looks for a hit on a single collider, along a path that ends right behind
/// it, as shorter paths are more exact.
template <class Test>
std::vector<Hit> Follow(const Question& question, const btVector3& half, Test test) {
  PhysicsWorld& world = PhysicsWorld::Now();
  world.Sync();
  const btVector3 from = ToBullet(question.ray.from);
  const float speed = glm::length(question.ray.direction);
  const btVector3 direction = speed > 0 ? ToBullet(question.ray.direction / speed) : btVector3(0, 0, 0);
  const float reach = speed > 0 ? std::min(question.length, world.Reach(from)) : 0;

  struct Candidate {
    CollisionPart* part;
    float begin, end;  // the part of the path on which it can be hit
  };
  std::vector<Candidate> candidates;
  for (CollisionPart* part : world.Along(from, direction * reach, half)) {
    if (!question.among.Has(part->collider)) continue;
    btVector3 low, high;
    part->proxy->getAabb(low, high);
    const float middle = direction.dot((low + high) / 2 - from);
    const float around = direction.absolute().dot((high - low) / 2 + half);
    candidates.push_back({part, middle - around, middle + around});
  }
  if (question.nearest)
    std::sort(candidates.begin(), candidates.end(),
              [](const Candidate& one, const Candidate& other) { return one.begin < other.begin; });

  std::vector<Hit> hits;
  float nearest = kEndless;
  for (const Candidate& candidate : candidates) {
    if (question.nearest && candidate.begin > nearest) break;
    const btVector3 way = direction * std::clamp(candidate.end + 0.01f, 0.f, reach);
    const auto hit = test(world, *candidate.part, from, way);
    if (!hit) continue;
    hits.push_back(*hit);
    nearest = std::min(nearest, hit->distance);
  }
  std::sort(hits.begin(), hits.end(), [](const Hit& one, const Hit& other) {
    if (one.distance != other.distance) return one.distance < other.distance;
    return PhysicsWorld::PartOf(*one.collider).order < PhysicsWorld::PartOf(*other.collider).order;
  });
  return hits;
}

std::vector<Hit> Raycast(const Question& question) {
  return Follow(question, {0, 0, 0},
                [](PhysicsWorld& world, CollisionPart& part, const btVector3& from, const btVector3& way) {
                  return way.fuzzyZero() ? std::nullopt : world.Raycast(part, from, way);
                });
}

std::vector<Hit> Sweep(btConvexShape& form, const btVector3& half, const Question& question) {
  return Follow(question, half,
                [&](PhysicsWorld& world, CollisionPart& part, const btVector3& from, const btVector3& way) {
                  if (const auto start = world.Meet(form, from, part))
                    return std::optional(Hit{&part.collider, start->point, start->normal, 0});
                  return way.fuzzyZero() ? std::nullopt : world.Sweep(part, form, from, way);
                });
}

std::vector<Hit> SweepSphere(float radius, const Question& question) {
  btSphereShape sphere(radius);
  return Sweep(sphere, btVector3(1, 1, 1) * radius, question);
}

std::optional<Hit> First(const std::vector<Hit>& hits) {
  if (hits.empty()) return std::nullopt;
  return hits.front();
}

std::vector<Collider*> Overlap(btConvexShape& form, const glm::vec3& center, const btVector3& half,
                               const Choice& among) {
  PhysicsWorld& world = PhysicsWorld::Now();
  world.Sync();
  btCollisionObject probe;
  probe.setCollisionShape(&form);
  probe.setWorldTransform(At(ToBullet(center)));
  auto parts = world.Along(ToBullet(center), {0, 0, 0}, half);
  std::erase_if(parts, [&](const CollisionPart* part) {
    return !among.Has(part->collider) || !world.AreTouching(probe, *part->proxy);
  });
  std::sort(parts.begin(), parts.end(), [](auto* one, auto* other) { return one->order < other->order; });
  std::vector<Collider*> colliders;
  for (const CollisionPart* part : parts) colliders.push_back(&part->collider);
  return colliders;
}

}  // namespace

std::optional<Hit> Raycast(const Ray& ray, float length, LayerMask mask, Triggers triggers) {
  return First(Raycast({ray, length, {mask, triggers}, true}));
}

std::vector<Hit> RaycastAll(const Ray& ray, float length, LayerMask mask, Triggers triggers) {
  return Raycast({ray, length, {mask, triggers}});
}

std::optional<Hit> SweepSphere(float radius, const Ray& ray, float length, LayerMask mask,
                               Triggers triggers) {
  return First(SweepSphere(radius, {ray, length, {mask, triggers}, true}));
}

std::vector<Hit> SweepSphereAll(float radius, const Ray& ray, float length, LayerMask mask,
                                Triggers triggers) {
  return SweepSphere(radius, {ray, length, {mask, triggers}});
}

std::vector<Hit> SweepBoxAll(const Box& box, const glm::vec3& direction, float length, LayerMask mask,
                             Triggers triggers) {
  btBoxShape form(ToBullet(box.half));
  return Sweep(form, ToBullet(box.half), {{box.center, direction}, length, {mask, triggers}});
}

std::vector<Collider*> OverlapSphere(const glm::vec3& center, float radius, LayerMask mask,
                                     Triggers triggers) {
  btSphereShape sphere(radius);
  return Overlap(sphere, center, btVector3(1, 1, 1) * radius, {mask, triggers});
}

std::vector<Collider*> OverlapBox(const Box& box, LayerMask mask, Triggers triggers) {
  btBoxShape form(ToBullet(box.half));
  return Overlap(form, box.center, ToBullet(box.half), {mask, triggers});
}

void Advance(const std::function<void()>& step, const std::function<void()>& after) {
  static double due = 0;
  due += clock::Delta();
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
