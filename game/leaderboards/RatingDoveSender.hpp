// Sends what the dove is worth to the leaderboard.
#pragma once

namespace game::leaderboards {

class RatingDoveSender {
 public:
  /// Now and every half a minute, unless it does so already.
  void Send() {}
};

}  // namespace game::leaderboards
