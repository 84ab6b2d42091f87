// Asks the server for the time, which the player can't set.
#pragma once

#include "game/core/Timestamp.hpp"
#include "game/leaderboards/ServerBaseCommand.hpp"

namespace game::leaderboards {

class GetServerTime : public ServerBaseCommand {
 public:
  using Result = std::function<void(core::Ticks utc, TopTableIOResult result)>;

  /// Calls `result` with the time, or with 0 after a failure. An answer from the last minute is used again.
  void GetTime(const Result& result);

 private:
  void OnAnswer(const std::string& text, TopTableIOResult outcome, const Result& result);

  core::ITimestampParser& _parser = engine::Bound();
  core::Ticks _lastServerTime = 0;   // 0 before the first answer
  core::Ticks _lastRequestTime = 0;  // when that answer came, by the steady clock
};

}  // namespace game::leaderboards
