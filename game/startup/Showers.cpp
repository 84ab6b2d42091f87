#include "game/startup/Showers.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

void Showers::Inject(core::ObserverManager& observerManager, const world::WorldTime& worldTime) {
  _worldTime = &worldTime;
  _time = observerManager.GetObserver<float>("WorldTime");
}

void Showers::Plan(int day) {
  _day = day;
  _begin = _end = 0;
  if (day % 3 != 2) return;
  const auto length = static_cast<float>(_worldTime->SecondsInDay);
  _begin = (static_cast<float>(day) + engine::Chance().Float(0.35f, 0.6f)) * length;
  _end = _begin + _seconds * engine::Chance().Float(0.67f, 1.33f);
}

void Showers::OnFrame() {
  const float now = _time->Value();
  const int day = static_cast<int>(now) / _worldTime->SecondsInDay;
  if (day != _day) Plan(day);
  auto& clouds = *Owner().Find<Clouds>();
  const bool isTime = now >= _begin && now < _end;
  if (isTime != clouds.IsRain() && !clouds.IsEndRain()) clouds.ShowRainClouds(isTime, _intensivity);
}

COMPONENT(Showers)

}  // namespace game::startup
