// Sends what the dove is worth to the leaderboard.
#pragma once

#include "engine/base/Log.hpp"

namespace game::leaderboards {

class RatingDoveSender {
 public:
  /// Now and every half a minute, unless it does so already.
  void Send() { engine::NotBuilt("the rating of the dove"); }
};

}  // namespace game::leaderboards
