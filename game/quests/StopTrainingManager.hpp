// Lets the player do without more hints.
#pragma once

#include "engine/base/Log.hpp"
#include "game/quests/Quest.hpp"

namespace game::quests {

class StopTrainingManager {
 public:
  bool IsStop() const {
    engine::NotBuilt("doing without hints");
    return false;
  }
  /// Offers it, while that quest teaches something.
  void Start(const Quest* /*quest*/) { engine::NotBuilt("doing without hints"); }
};

}  // namespace game::quests
