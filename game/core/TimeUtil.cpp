#include "game/core/TimeUtil.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/network/Http.hpp"

namespace game::core {

using namespace engine;

std::string TimeUtil::GetHMS(int seconds) {
  const int hours = seconds / 3600, minutes = seconds / 60 % 60;
  if (hours < 1) return Format("{0:D2}:{1:D2}", minutes, seconds % 60);
  return Format("{0:D2}:{1:D2}:{2:D2}", hours, minutes, seconds % 60);
}

std::string TimeUtil::GetHMS(std::int64_t ticks) {
  return GetHMS(static_cast<int>(ticks / clock::kTicksPerSecond));
}

std::int64_t TimeUtil::GetUtcSeconds() {
  const double seconds = static_cast<double>(clock::Utc() - clock::kUnixEpoch) / clock::kTicksPerSecond;
  return static_cast<std::int64_t>(seconds + 0.5);
}

std::int64_t TimeUtil::GetSecondsSince1601() {
  constexpr std::int64_t kYear1601 = 50'491'123'200;  // in seconds since the year 1
  return clock::Utc() / clock::kTicksPerSecond - kYear1601;
}

std::int64_t TimeUtil::GetEpochTimestampSeconds(std::int64_t ticks) {
  return GetEpochTimestampMilliseconds(ticks) / 1000;
}

std::int64_t TimeUtil::GetEpochTimestampMilliseconds(std::int64_t ticks) {
  return (ticks - clock::kUnixEpoch) / (clock::kTicksPerSecond / 1000);
}

void TimeUtil::GetTimeByInternet(Http& http, const std::string& address, Ref<Alive> owner,
                                 std::function<void(std::int64_t)> onGetTime) {
  http.Send({.Url = address, .TimeOut = 30}, owner, [=](const HttpResponse& response) {
    onGetTime(response.IsError() ? -1 : ToNumber<std::int64_t>(response.Body).value_or(0));
  });
}

float Countdown::Remains() const {
  return std::max(Period - (static_cast<float>(clock::Real()) - _time), 0.f);
}
bool Countdown::Finished() const { return Remains() < 0.01f; }
void Countdown::Finish() { _time = -Period; }
void Countdown::Reset() { _time = static_cast<float>(clock::Real()); }

float Cost::Get(float seconds) {
  constexpr float kMinute = 60, kHour = 3600, kDay = 86400;
  if (seconds <= 0) return 0;
  if (seconds <= kMinute) return 1;
  if (seconds <= kHour) return 2 * (1 + (seconds - kMinute) * 0.0053672316f);
  if (seconds <= kDay) return 2 * (20 + (seconds - kHour) * 0.0028985508f);
  return 2 * (260 + (seconds - kDay) * 0.0014274692f);
}

int Cost::GetInt(float seconds) { return static_cast<int>(Round(Get(seconds))); }

}  // namespace game::core
