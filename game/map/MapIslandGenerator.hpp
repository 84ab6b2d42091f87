// The islands of the map as one sees them.
#pragma once

#include <optional>

#include "engine/base/Log.hpp"
#include "engine/graphics/Camera.hpp"

namespace game::map {

class MapIslandGenerator {
 public:
  engine::Camera* GetCamera() const {
    engine::NotBuilt("the islands of the map");
    return nullptr;
  }
  std::optional<glm::vec3> GetIslandPos() const { return std::nullopt; }  // of the one that a quest means
  bool IsEnterButton() const { return false; }
  glm::vec3 GetEnterPos() const { return glm::vec3(0); }
};

}  // namespace game::map
