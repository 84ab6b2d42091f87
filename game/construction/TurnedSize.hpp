// The room that a construction takes when it is turned, in quarters of a circle.
#pragma once

#include "game/core/MathUtils.hpp"

namespace game::construction {

inline bool IsAside(float angle) {
  return core::MathUtils::IsNear(angle, 90) || core::MathUtils::IsNear(angle, 270);
}

inline glm::vec3 TurnedSize(const glm::vec3& size, float angle) {
  return IsAside(angle) ? glm::vec3(size.z, size.y, size.x) : size;
}

}  // namespace game::construction
