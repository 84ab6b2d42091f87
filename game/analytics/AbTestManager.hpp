// Which group of players this one belongs to in each trial.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::analytics {

class AbTestManager {
 public:
  /// The test's usual group for a player who takes no part.
  int GetGroupForTest(const std::string&) const {
    engine::NotBuilt("trials with groups of players");
    return 0;
  }
};

}  // namespace game::analytics
