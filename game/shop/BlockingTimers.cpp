#include "game/shop/BlockingTimers.hpp"

#include <algorithm>

namespace game::shop {

BlockingTimers::BlockingTimers() : _timers(_dataService.GetObject(SAVE_KEY, Timers())) {
  _timers.values.resize(_timers.keys.size());  // in a damaged save, timers without a value are over
}

void BlockingTimers::Save() {
  _dataService.SetObject(SAVE_KEY, _timers);
  _dataService.Save(false);
}

void BlockingTimers::Set(const std::string& id, int time, bool overrideTimer) {
  if (!overrideTimer && RemainingTime(id) > 0) return;
  const auto place = std::ranges::find(_timers.keys, id) - _timers.keys.begin();
  if (place == std::ssize(_timers.keys)) {
    _timers.keys.push_back(id);
    _timers.values.emplace_back();
  }
  _timers.values[place] = {time, _timeProvider.GetTicks()};
  Save();
}

int BlockingTimers::RemainingTime(const std::string& id) {
  const auto place = std::ranges::find(_timers.keys, id) - _timers.keys.begin();
  if (place == std::ssize(_timers.keys)) return 0;
  BlockTimer& timer = _timers.values[place];
  const core::Ticks now = _timeProvider.GetTicks();
  if (core::ClampToNow(timer.StartPoint, now)) Save();
  const std::int64_t elapsed = core::BaseTimeProvider::GetSecond(now - timer.StartPoint);
  return static_cast<int>(std::max<std::int64_t>(timer.Time - elapsed, 0));
}

}  // namespace game::shop
