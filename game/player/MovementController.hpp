// Walks, swims and looks around with the player's body, as the player's hands ask for.
#pragma once

#include "engine/base/Log.hpp"

namespace game::player {

class MovementController {
 public:
  void StopMoving(bool) { engine::NotBuilt("walking"); }  // until told false
};

}  // namespace game::player
