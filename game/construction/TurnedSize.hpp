// The size of a construction that is turned by quarters of a circle, and the part of it that needs a floor.
#pragma once

#include "game/core/MathUtils.hpp"

namespace game::construction {

inline bool IsAside(float angle) {
  return core::MathUtils::IsNear(angle, 90) || core::MathUtils::IsNear(angle, 270);
}

inline glm::vec3 TurnedSize(const glm::vec3& size, float angle) {
  return IsAside(angle) ? glm::vec3(size.z, size.y, size.x) : size;
}

/// The part of the size that needs a floor, because things may stick out a little over the floor's edge.
inline glm::vec3 WithoutEdge(const glm::vec3& size) { return size - glm::vec3(0.1f, 0, 0.1f); }

}  // namespace game::construction
