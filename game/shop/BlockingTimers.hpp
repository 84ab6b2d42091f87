// Waits of the shop, by name. They run in real time, also while the game is closed.
#pragma once

#include "game/core/TimeProvider.hpp"

namespace game::shop {

class BlockingTimers {
 public:
  BlockingTimers();

  /// Begins now, for so many seconds. One that runs begins anew only when `overrideTimer`.
  void Set(const std::string& id, int time, bool overrideTimer);
  int RemainingTime(const std::string& id);  // in seconds; 0 when there is none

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
