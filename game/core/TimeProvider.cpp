#include "game/core/TimeProvider.hpp"

namespace game::core {
namespace {

constexpr const char* kExitKey = "TimeExit.Data";

}  // namespace

void TimeExit::Save() { _dataService.SetLong(kExitKey, _baseTimeProvider.GetTicks()); }

void TimeExit::Load() {
  // An unreadable time counts as none: otherwise the player would have been away for two thousand years.
  const Ticks stored = _dataService.GetLong(kExitKey);
  _tick = stored > 0 ? stored : _baseTimeProvider.GetTicks();
}

}  // namespace game::core
