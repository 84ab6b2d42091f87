#pragma once

#include <glm/vec3.hpp>

namespace game::construction {

/// Turns the player's view to a good place for what is to be built.
struct ILookAt {
  virtual ~ILookAt() = default;
  virtual void Look(const glm::vec3& look, float time) = 0;  // takes `time` seconds
  virtual bool IsLookNow() = 0;
};

}  // namespace game::construction
