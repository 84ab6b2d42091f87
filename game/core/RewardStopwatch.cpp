#include "game/core/RewardStopwatch.hpp"

#include <algorithm>

namespace game::core {
namespace {

constexpr const char* kDueKey = "orvel.Rewards.Timestamp";
constexpr const char* kOffsetKey = "orvel.Rewards.TimestampOffset";
constexpr Ticks kTooNear = 4 * engine::clock::kTicksPerSecond;  // an estimate this short is worth nothing

}  // namespace

void RewardStopwatch::Initialize() {
  _onTimeFetched.Listen(this, &RewardStopwatch::WhenTimeFetched);
  _datetime.Refresh();
}

void RewardStopwatch::Dispose() { _onTimeFetched.Leave(this, &RewardStopwatch::WhenTimeFetched); }

void RewardStopwatch::WhenTimeFetched(bool isValid, Ticks) {
  if (isValid)
    _dataService.SetLong(kOffsetKey, engine::clock::Utc() - _datetime.Timestamp());
  else
    _datetime.Refresh(_settings.DelayToRefreshTimestampIfFail);
}

Ticks RewardStopwatch::RewardTimestamp() {
  if (_dataService.Has(kDueKey)) return _dataService.GetLong(kDueKey);
  Reset(_settings.FirstRewardDelay);
  const Ticks now = _datetime.Timestamp();
  return (now == -1 ? engine::clock::Utc() : now) + BaseTimeProvider::GetTicks(_settings.FirstRewardDelay);
}

void RewardStopwatch::Reset(std::int64_t delay) {
  if (_datetime.IsValid()) {
    const Ticks now = _datetime.Timestamp();
    _dataService.SetLong(kDueKey,
                         now + BaseTimeProvider::GetTicks(delay == -1 ? _settings.RewardDelay : delay));
    _dataService.SetLong(kOffsetKey, engine::clock::Utc() - now);
  }
  _datetime.Refresh();
}

Ticks RewardStopwatch::Delay() {
  const bool isValid = _datetime.IsValid();
  const Ticks due = RewardTimestamp();
  if (isValid) return std::max<Ticks>(due - _datetime.Timestamp(), 0);
  const Ticks left = std::max<Ticks>(due + _dataService.GetLong(kOffsetKey) - engine::clock::Utc(), 0);
  return left <= kTooNear ? -1 : left;
}

}  // namespace game::core
