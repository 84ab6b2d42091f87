#include "game/core/TimeProvider.hpp"

#include "engine/base/Numbers.hpp"

namespace game::core {
namespace {

constexpr const char* kExitKey = "TimeExit.Data";

}  // namespace

std::int64_t BaseTimeProvider::GetEpochTimestampSeconds() const {
  return GetSecond(GetTicks() - engine::clock::kUnixEpoch);
}

std::int64_t BaseTimeProvider::GetEpochTimestampMilliseconds() const {
  return (GetTicks() - engine::clock::kUnixEpoch) / (engine::clock::kTicksPerSecond / 1000);
}

void TimeExit::Save() { _dataService.SetLong(kExitKey, _baseTimeProvider.GetTicks()); }

void TimeExit::Load() {
  // An unreadable time counts as none: otherwise the player would have been away for two thousand years.
  const auto stored = engine::ToNumber<Ticks>(_dataService.GetString(kExitKey));
  _tick = stored.value_or(_baseTimeProvider.GetTicks());
}

}  // namespace game::core
