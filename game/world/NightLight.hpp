// Lights that change with the time of day.
#pragma once

#include "engine/graphics/Environment.hpp"
#include "game/world/Sun.hpp"

namespace game::world {

/// Keeps its object active only at night.
class NightLight : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager) { _observerManager = &observerManager; }

 protected:
  virtual void IsDayOnUpdate(DayState state);

 private:
  void OnStarted() override;

  core::ObserverManager* _observerManager = nullptr;  // null in the preview of a building
  std::shared_ptr<core::IObserverLite<DayState>> _isDay;
  FIELDS(NightLight)
};

/// Keeps its object active by day, too, but the object's own light always off. Nothing uses this yet.
class MoonLight : public NightLight {
  void OnCreated() override;
  void IsDayOnUpdate(DayState) override { Owner().SetActive(true); }
  FIELDS_AFTER(NightLight, MoonLight)
};

}  // namespace game::world
