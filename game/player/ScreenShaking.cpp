#include "game/player/ScreenShaking.hpp"

#include <glm/geometric.hpp>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(ScreenShaking)
COMPONENT(DoveTremor)

void ScreenShaking::OnEnabled() {
  const engine::Camera* const camera = engine::Camera::Main();
  if (auto* const eyes = camera ? camera->Owner().Find<engine::Animator>() : nullptr) eyes->SetTrigger(_how);
}

void DoveTremor::Inject(const startup::GameSettings* settings, core::Damage* damage) {
  _settings = settings;
  if (!damage) return;
  damage->Leave(this, &DoveTremor::OnDamage);
  damage->Listen(this, &DoveTremor::OnDamage);
}

void DoveTremor::OnDamage(bool isHit, std::string, int amount) {
  if (isHit && amount > 0) Animator().SetTrigger("Hit");
}

engine::Animator& DoveTremor::Animator() const { return *engine::Ref(Owner().Find<engine::Animator>()); }

bool DoveTremor::IsNear() const {
  constexpr float kFar = 250;  // metres from the dove's origin
  return glm::length(Owner().Position()) < kFar;
}

void DoveTremor::Blow() {
  if (IsNear()) Animator().SetTrigger("Blow");
}

void DoveTremor::Shake(bool isShaken) { Animator().SetBool("Shaking", isShaken && IsNear()); }

void DoveTremor::Vibrate() {
  if (_settings) _settings->HandleVibration();
}

void DoveTremor::Rumble() { IsNear() ? Vibrate() : Shake(false); }

}  // namespace game::player
