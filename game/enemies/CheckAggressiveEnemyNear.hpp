// Whether an enemy is so near that the hands can do nothing but defend the player.
#pragma once

#include "engine/base/Log.hpp"

namespace game::enemies {

class CheckAggressiveEnemyNear {
 public:
  bool IsAggressiveEnemyNear() const {
    engine::NotBuilt("enemies near the player");
    return false;
  }
};

}  // namespace game::enemies
