#pragma once

#include "game/core/SharedValues.hpp"
#include "game/world/Clouds.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::world {

/// Lets it rain every third day. The shower begins in daylight.
class Showers : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager, const WorldTime& worldTime);
  void RainNow() { Rain(_time->Value()); }

 private:
  void OnFrame() override;
  void Plan(int day);
  void Rain(double begin);

  const WorldTime* _worldTime = nullptr;
  std::shared_ptr<core::IObserverLite<double>> _time;
  int _day = -1;                // the day for which the shower is planned
  double _begin = 0, _end = 0;  // of the shower, on the clock of the world
  float _seconds = 90;          // how long a shower lasts, give or take a third
  float _intensivity = 0.25f;
  FIELDS(Showers, _seconds, _intensivity)
};

}  // namespace game::world
