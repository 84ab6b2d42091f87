// Questions to the physics of the scene. Sweeps also report what they touch at the start, at distance 0.
// Lists come sorted by distance, equal ones in the order in which their colliders were made.
#pragma once

#include <functional>
#include <limits>
#include <optional>
#include <vector>

#include "engine/physics/Collider.hpp"
#include "engine/scene/Layers.hpp"

namespace engine::physics {

struct Hit {
  Collider* collider;
  glm::vec3 point;
  glm::vec3 normal;
  float distance;  // how far the centre of the shape travelled
  Object& HitObject() const { return collider->Owner(); }
};

enum class Triggers { Hit, Ignore };
inline constexpr float kEndless = std::numeric_limits<float>::infinity();

struct Ray {
  glm::vec3 from;
  glm::vec3 direction;  // of any length
};

std::optional<Hit> Raycast(const Ray& ray, float length = kEndless, LayerMask mask = LayerMask::Default(),
                           Triggers triggers = Triggers::Hit);
std::vector<Hit> RaycastAll(const Ray& ray, float length = kEndless, LayerMask mask = LayerMask::Default(),
                            Triggers triggers = Triggers::Hit);
std::optional<Hit> SweepSphere(float radius, const Ray& ray, float length = kEndless,
                               LayerMask mask = LayerMask::Default(), Triggers triggers = Triggers::Hit);
std::vector<Hit> SweepSphereAll(float radius, const Ray& ray, float length = kEndless,
                                LayerMask mask = LayerMask::Default(), Triggers triggers = Triggers::Hit);
/// The box stays parallel to the world's axes.
std::vector<Hit> SweepBoxAll(const Box& box, const glm::vec3& direction, float length = kEndless,
                             LayerMask mask = LayerMask::Default(), Triggers triggers = Triggers::Hit);
std::vector<Collider*> OverlapSphere(const glm::vec3& center, float radius,
                                     LayerMask mask = LayerMask::Default(),
                                     Triggers triggers = Triggers::Hit);
std::vector<Collider*> OverlapBox(const Box& box, LayerMask mask = LayerMask::Default(),
                                  Triggers triggers = Triggers::Hit);

/// The outside of something solid: three corners for each triangle, in an order in which the cross product of
/// two sides points outwards.
struct Surface {
  std::vector<glm::vec3> corners;
  bool convex;
};
/// The surfaces of all that stands in the box, without triggers, character controllers and free bodies.
std::vector<Surface> Surfaces(const Box& box, LayerMask mask = LayerMask::All());

inline constexpr float kStep = 0.02f;  // seconds of game time
/// For the frame loop: makes the steps that are due. `step` runs before each of them, `after` after it.
void Advance(const std::function<void()>& step, const std::function<void()>& after);

}  // namespace engine::physics
