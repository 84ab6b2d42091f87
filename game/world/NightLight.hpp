// Lights that know what time of day it is.
#pragma once

#include "engine/graphics/Environment.hpp"
#include "game/world/Sun.hpp"

namespace game::world {

/// Its object is there only at night.
class NightLight : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager) { _observerManager = &observerManager; }

 protected:
  virtual void IsDayOnUpdate(DayState state);

 private:
  void OnStarted() override;

  core::ObserverManager* _observerManager = nullptr;  // none while it is only about to be built
  std::shared_ptr<core::IObserverLite<DayState>> _isDay;
  FIELDS(NightLight)
};

/// Stays there by day too, with its light off.
class MoonLight : public NightLight {
  void OnCreated() override;
  void IsDayOnUpdate(DayState) override { Owner().SetActive(true); }
  FIELDS_AFTER(NightLight, MoonLight)
};

}  // namespace game::world
