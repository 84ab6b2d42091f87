// Clock texts, countdowns, and what skipping a wait costs.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Ref.hpp"

namespace engine {
class Http;
}

namespace game::core {

struct TimeUtil {
  /// "05:09", from one hour on "01:05:09", after two days "48:05:09".
  static std::string GetHMS(int seconds);
  static std::string GetHMS(std::int64_t ticks);
  /// Seconds since 1970 in universal time, rounded.
  static std::int64_t GetUtcSeconds();
  /// Seconds since 1601 in universal time, as some records keep them.
  static std::int64_t GetSecondsSince1601();

  /// From 1970 to `ticks`, without a change of time zone.
  static std::int64_t GetEpochTimestampSeconds(std::int64_t ticks);
  static std::int64_t GetEpochTimestampMilliseconds(std::int64_t ticks);

  /// Asks a server for the seconds since 1970. `onGetTime` gets -1 without an answer, 0 if it is no number.
  static void GetTimeByInternet(engine::Http& http, const std::string& address,
                                engine::Ref<engine::Alive> owner,
                                std::function<void(std::int64_t)> onGetTime);
};

/// Counts real seconds down. Nothing in the game uses it at present.
class Countdown {
 public:
  explicit Countdown(float period) : Period(period) {}

  float Remains() const;
  bool Finished() const;
  void Finish();
  void Reset();

  float Period;

 private:
  float _time = 0;  // real seconds of the last reset
};

/// The price, in the premium currency, of ending a wait of so many seconds at once.
struct Cost {
  static float Get(float seconds);
  static int GetInt(float seconds);
};

}  // namespace game::core
