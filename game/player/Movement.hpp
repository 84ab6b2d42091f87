// The player's body in the game scene.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::player {

class Movement : public engine::Component {
 public:
  const glm::vec3& Position() const { return Owner().Position(); }
  void SetPosition(const glm::vec3& position) { Owner().SetPosition(position); }
};

}  // namespace game::player
