#include "game/world/Showers.hpp"

#include "engine/app/Script.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::world {
namespace {

const engine::script::Command kRain("rain", [] { engine::World::Find<Showers>()->RainNow(); });

}  // namespace

void Showers::Inject(core::ObserverManager& observerManager, const WorldTime& worldTime) {
  _worldTime = &worldTime;
  _time = core::kWorldTime.Read(observerManager);
}

void Showers::Plan(int day) {
  _day = day;
  _begin = _end = 0;
  if (day % 3 != 2) return;
  const float begin = static_cast<float>(day) + engine::Chance().Float(0.35f, 0.6f);
  Rain(begin * static_cast<float>(_worldTime->SecondsInDay));
}

void Showers::Rain(double begin) {
  _begin = begin;
  _end = begin + _seconds * engine::Chance().Float(0.67f, 1.33f);
}

void Showers::OnFrame() {
  const double now = _time->Value();
  const int day = static_cast<int>(now) / _worldTime->SecondsInDay;
  if (day != _day) Plan(day);
  auto& clouds = *Owner().Find<Clouds>();
  const bool isTime = now >= _begin && now < _end;
  if (isTime != clouds.IsRain() && !clouds.IsEndRain()) clouds.ShowRainClouds(isTime, _intensivity);
}

COMPONENT(Showers)

}  // namespace game::world
