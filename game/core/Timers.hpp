// Named lengths of time, and when each of them was last started.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/container/Container.hpp"
#include "engine/network/Http.hpp"
#include "game/core/DataService.hpp"

namespace game::core {

struct TimeDHMS {
  int Days = 0, Hours = 0, Minutes = 0, Seconds = 0;
  FIELDS(TimeDHMS, Days, Hours, Minutes, Seconds)
};

struct Timer {
  std::string Uid;
  TimeDHMS Time;

  std::int64_t GetTime() const;  // in seconds
  int GetTimeInt() const { return static_cast<int>(GetTime()); }
  FIELDS(Timer, Uid, Time)
};

class Timers {
 public:
  const std::vector<Timer>& GetAll() const { return _timers; }
  /// None for an unknown uid; an error when two rows have it.
  const Timer* Get(const std::string& uid) const;

 private:
  std::vector<Timer> _timers;
  FIELDS(Timers, _timers)
};

/// Measures the timers by a server's clock where it can. Nothing in the game uses it at present.
class TimersManager : public engine::Alive {
 public:
  using Callback = std::function<void()>;

  TimersManager();

  void Load();
  void Save();
  void UpdateServerTime();
  void CheckFinish(Callback completeAction, Callback notInternetAction);
  /// Starts a timer `startDelay` seconds ago by the server's time. Without that time it starts now.
  void ActiveTimer(const std::string& uid, std::int64_t startDelay);
  std::int64_t GetTime(const std::string& uid);  // seconds left; 0 for an unknown timer
  std::int64_t GetTimePassed(const std::string& uid);
  bool IsFinish(const std::string& uid) { return GetTime(uid) <= 0; }
  bool Has(const std::string& uid) const;

 private:
  struct TimerEntry {
    std::string Uid;
    std::int64_t LastTime = 0, LastServerTime = 0;  // Unix seconds
    FIELDS(TimerEntry, Uid, LastTime, LastServerTime)
  };
  struct TimerJson {
    std::vector<TimerEntry> Timers;
    FIELDS(TimerJson, Timers)
  };

  std::int64_t Now() const;

  Timers& _timers = engine::Bound();
  IDataService& _service = engine::Bound();
  engine::Http& _http = engine::Bound();
  const std::string& _serverUrl = engine::Bound("TimeApiUrl");
  std::int64_t _serverTime, _localTime;  // Unix seconds, and the steady clock when they were taken
  bool _isServerTime = false;
  Callback _completeCheck, _errorCheck;
  std::vector<TimerEntry> _entries;
};

}  // namespace game::core
