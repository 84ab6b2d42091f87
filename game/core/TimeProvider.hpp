// The game's clock: the device's local wall clock in ticks of 100 ns since the start of year 1.
#pragma once

#include <cstdint>

#include "engine/base/Clock.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"

namespace game::core {

using engine::clock::Ticks;

/// Moves a `start` that lies in the future to `now`, so that a clock that was set back makes nobody wait
/// longer. To be called before each check of a wait. After true the caller must store `start`, else the wait
/// stands still until the clock has caught up.
inline bool ClampToNow(std::int64_t& start, std::int64_t now = engine::clock::Local()) {
  if (start <= now) return false;
  start = now;
  return true;
}

struct ITimeProvider {
  virtual ~ITimeProvider() = default;
  virtual Ticks GetTicks() const = 0;
};

class BaseTimeProvider : public ITimeProvider {
 public:
  std::int64_t GetSeconds() const { return GetSecond(GetTicks()); }

  static std::int64_t GetSecond(Ticks ticks) { return ticks / engine::clock::kTicksPerSecond; }
  static Ticks GetTicks(std::int64_t seconds) { return seconds * engine::clock::kTicksPerSecond; }
  static Ticks GetTicks(double seconds) {
    return static_cast<Ticks>(seconds * engine::clock::kTicksPerSecond);
  }
  using ITimeProvider::GetTicks;
};

class DateTimeProvider : public BaseTimeProvider {
 public:
  using BaseTimeProvider::GetTicks;
  Ticks GetTicks() const override { return engine::clock::Local(); }
};

/// Remembers the clock of the last save, so that what runs in real time catches up on the time away.
class TimeExit {
 public:
  void Save();
  void Load();
  Ticks GetTick() const { return _tick; }
  std::int64_t GetSecond() const { return BaseTimeProvider::GetSecond(_tick); }
  /// Seconds since the save that `Load` found; negative when the device's clock was set back.
  std::int64_t GetSecondAfterExit() const { return _baseTimeProvider.GetSeconds() - GetSecond(); }

 private:
  BaseTimeProvider& _baseTimeProvider = engine::Bound();
  IDataService& _dataService = engine::Bound();
  Ticks _tick = 0;
};

}  // namespace game::core
