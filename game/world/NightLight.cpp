#include "game/world/NightLight.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

void NightLight::OnStarted() {
  if (!_observerManager) return;
  _isDay = world::kDay.Read(*_observerManager);
  _isDay->Update.Listen(this, &NightLight::IsDayOnUpdate);
  IsDayOnUpdate(_isDay->Value());
}

void NightLight::IsDayOnUpdate(DayState state) { Owner().SetActive(state == DayState::Night); }

void MoonLight::OnCreated() {
  auto* const light = Owner().Find<engine::Light>();
  light->Shadows = false;
  light->SetEnabled(false);
}

COMPONENT(NightLight)
COMPONENT(MoonLight)

}  // namespace game::world
