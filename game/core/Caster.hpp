// Finds what is under the crosshair and where the ground is, and tells when the player enters or leaves a
// trigger.
#pragma once

#include <optional>
#include <string>

#include "engine/graphics/Camera.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Object.hpp"

namespace game::core {

/// Whether a wall stands between `eyes` and `point`. A point on the wall itself can be seen.
bool IsBehindWall(const glm::vec3& point, const glm::vec3& eyes, engine::LayerMask walls = {"Wall"});
/// Line of sight: whether `eyes` see some part of the object or of its parents. So a mark can be used through
/// the thing that it marks, but not through the walls of a house around that thing.
bool IsVisibleFrom(const engine::Object& object, const glm::vec3& eyes);
/// Whether `eyes` see what was hit. An interface mark also counts as seen behind the object that it marks.
bool IsSeen(const engine::physics::Hit& hit, const glm::vec3& eyes);

/// Finds the component or interface T of what is under the crosshair. None when nothing is hit or the hit
/// object has no T.
class Caster {
 public:
  template <class T>
  T* Cast(float distance, engine::LayerMask mask) const {
    const auto hit = engine::physics::Raycast(Ray(), distance, mask);
    return IsSeen(hit) ? hit->HitObject().Find<T>() : nullptr;
  }
  /// T on the hit object or the nearest of its parents.
  template <class T>
  T* CastParent(float distance, engine::LayerMask mask) const {
    const auto hit = engine::physics::Raycast(Ray(), distance, mask);
    return IsSeen(hit) ? hit->HitObject().FindAbove<T>() : nullptr;
  }
  /// When the ray misses, a sphere with a radius of half a metre is swept over half the distance.
  template <class T>
  T* SphereCast(float distance, engine::LayerMask mask) const {
    auto hit = engine::physics::Raycast(Ray(), distance, mask);
    if (!hit) hit = engine::physics::SweepSphere(0.5f, Ray(), distance * 0.5f, mask);
    return IsSeen(hit) ? hit->HitObject().Find<T>() : nullptr;
  }

 private:
  static bool IsSeen(const std::optional<engine::physics::Hit>& hit) {
    return hit && core::IsSeen(*hit, Ray().from);
  }
  /// The ray through the middle of the screen. Without a camera, one far below the world that hits nothing.
  static engine::physics::Ray Ray() {
    const engine::Camera* const camera = engine::Camera::Main();
    return camera ? camera->CenterRay() : engine::physics::Ray{glm::vec3(0, -1e6f, 0), glm::vec3(0, -1, 0)};
  }
};

struct PointOnLayer {
  using Point = std::optional<glm::vec3>;

  /// The ground straight below `point`, searched over twice the point's height.
  static Point Get(const glm::vec3& point, engine::LayerMask mask);
  /// Takes the layer's name. None for an unknown layer, with a line in the log.
  static Point Get(const glm::vec3& point, const std::string& layer);
  static Point Get(float x, float z, float maxHeight, engine::LayerMask mask) {
    return Get({x, maxHeight, z}, mask);
  }
  static Point Get(float x, float z, float maxHeight, const std::string& layer) {
    return Get({x, maxHeight, z}, layer);
  }
  /// A random point of the ground around a centre, or the centre itself when every try misses. Points may lie
  /// nearer than `ignoreRadius`: it only keeps them from crowding the middle.
  static glm::vec3 RandomInCircle(engine::LayerMask mask, const glm::vec3& centre, float radius,
                                  float ignoreRadius, int tryCount, float maxHeight);
  static glm::vec3 RandomInCircle(const std::string& layer, const glm::vec3& centre, float radius,
                                  float ignoreRadius, int tryCount, float maxHeight) {
    return RandomInCircle(engine::LayerMask{layer}, centre, radius, ignoreRadius, tryCount, maxHeight);
  }
};

struct IPlayerDetect {
  virtual ~IPlayerDetect() = default;
  virtual void PlayerDetect(bool isInside) = 0;
};

/// Calls the `IPlayerDetect` on its object, or below it, when the player enters or leaves its trigger.
class TriggerPlayerDetect : public engine::Component {
 private:
  void OnTriggerEnter(engine::Collider& other) override { Tell(other, true); }
  void OnTriggerLeave(engine::Collider& other) override { Tell(other, false); }
  void Tell(engine::Collider& other, bool isInside);

  engine::Ref<IPlayerDetect> _detect;
};

}  // namespace game::core
