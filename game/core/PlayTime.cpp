#include "game/core/PlayTime.hpp"

namespace game::core {

void GameTimeManager::Load() {
  if (_dataService.GetLong(START_GAME_TIME_KEY) <= 0)  // absent or unreadable
    _dataService.SetLong(START_GAME_TIME_KEY, engine::clock::Local());
}

int GameTimeManager::GetDays() const {
  const engine::clock::Ticks now = engine::clock::Local();
  const engine::clock::Ticks first = _dataService.GetLong(START_GAME_TIME_KEY);
  return first > 0 ? TicksToDays(first, now) : 0;
}

int GameTimeManager::TicksToDays(engine::clock::Ticks difference) {
  return static_cast<int>(difference / engine::clock::kTicksPerDay);
}

std::string TimeManager::RoundTime(double second) {
  for (const int time : {5, 10, 15, 30, 60, 120, 600, 1200})
    if (second < time) return std::to_string(time);
  return "NaN";
}

std::string TimeManager::CloseWindow() {
  return RoundTime(double(engine::clock::Local() - _openTime) / engine::clock::kTicksPerSecond);
}

}  // namespace game::core
