// Waiting times of the shop, by name. They go on while the game is closed.
#pragma once

#include "game/core/TimeProvider.hpp"

namespace game::shop {

class BlockingTimers {
 public:
  BlockingTimers();

  /// Starts a wait of `time` seconds. A running wait starts anew only with `overrideTimer`.
  void Set(const std::string& id, int time, bool overrideTimer);
  int RemainingTime(const std::string& id);  // in seconds; 0: no wait

 private:
  static constexpr const char* SAVE_KEY = "blocking.timers.set";

  struct BlockTimer {
    int Time = 0;  // in seconds
    core::Ticks StartPoint = 0;
    FIELDS(BlockTimer, Time, StartPoint)
  };
  struct Timers {
    std::vector<std::string> keys;
    std::vector<BlockTimer> values;
    FIELDS(Timers, keys, values)
  };

  void Save();

  const core::BaseTimeProvider& _timeProvider = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  Timers _timers;
};

}  // namespace game::shop
