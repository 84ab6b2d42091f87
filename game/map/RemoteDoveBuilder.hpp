#pragma once

#include <glm/vec3.hpp>

#include "engine/base/Log.hpp"

namespace game::map {

/// Builds up the dove of a stranger whom the player visits.
class RemoteDoveBuilder {
 public:
  virtual ~RemoteDoveBuilder() = default;

  struct PositionWithDirection {
    glm::vec3 Position{0};    // on the edge of the dove
    glm::vec3 SeeToPoint{0};  // a metre beyond
  };
  virtual PositionWithDirection GetSectionWithOutsideNearPosition(const glm::vec3& /*near*/) const {
    engine::NotBuilt("doves of strangers");
    return {};
  }
};

}  // namespace game::map
