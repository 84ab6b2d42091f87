// The grid on which sharks and boarders find their way around the dove.
#pragma once

#include <glm/vec3.hpp>

#include "engine/base/Lasting.hpp"

namespace game::enemies {

struct MapHelper {
  static inline engine::Lasting<float> GridSize{1};  // width of a cell in metres

  /// Whether the place is at the water, and not on an upper storey.
  static bool IsAtWater(const glm::vec3& place) { return place.y <= 0.1f * GridSize; }
};

}  // namespace game::enemies
