// What time it is by the server, which nobody can set.
#pragma once

#include "game/core/Timestamp.hpp"
#include "game/leaderboards/ServerBaseCommand.hpp"

namespace game::leaderboards {

class GetServerTime : public ServerBaseCommand {
 public:
  using Result = std::function<void(core::Ticks utc, TopTableIOResult result)>;

  /// An answer of the last minute still counts, and comes at once. After a failure the time is 0.
  void GetTime(const Result& result);

 private:
  void OnAnswer(const std::string& text, TopTableIOResult outcome, const Result& result);

  core::ITimestampParser& _parser = engine::Bound();
  core::Ticks _lastServerTime = 0;   // 0 before the first answer
  core::Ticks _lastRequestTime = 0;  // when it came, by the steady clock
};

}  // namespace game::leaderboards
