#pragma once

#include <glm/vec3.hpp>

namespace game::map {

struct PositionWithDirection {
  glm::vec3 Position{0};    // on a floor at the edge of a dove
  glm::vec3 SeeToPoint{0};  // a metre from `Position` towards the water
};

/// Finds the place where a stranger jumps off the dove.
struct IDoveEdge {
  virtual ~IDoveEdge() = default;
  virtual PositionWithDirection GetSectionWithOutsideNearPosition(const glm::vec3& near) const = 0;
};

}  // namespace game::map
