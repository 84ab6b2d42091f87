// Effects on the player that last for a while.
#pragma once

#include "engine/base/Log.hpp"

namespace game::player {

class EffectsManager {
 public:
  /// Makes up for the time that the game was closed.
  void Load() { engine::NotBuilt("timed effects"); }
};

}  // namespace game::player
