// Lets the player do without more hints.
#pragma once

#include "engine/base/Log.hpp"

namespace game::quests {

class StopTrainingManager {
 public:
  bool IsStop() const {
    engine::NotBuilt("doing without hints");
    return false;
  }
};

}  // namespace game::quests
