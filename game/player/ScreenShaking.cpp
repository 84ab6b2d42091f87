#include "game/player/ScreenShaking.hpp"

#include <glm/geometric.hpp>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(ScreenShaking)
COMPONENT(CameraShaker)

void ScreenShaking::OnEnabled() {
  const engine::Camera* const camera = engine::Camera::Main();
  if (auto* const eyes = camera ? camera->Owner().Find<engine::Animator>() : nullptr) eyes->SetTrigger(_how);
}

void CameraShaker::Inject(const startup::GameSettings* settings, core::Damage* damage) {
  _settings = settings;
  if (!damage) return;
  damage->Leave(this, &CameraShaker::OnDamage);
  damage->Listen(this, &CameraShaker::OnDamage);
}

void CameraShaker::OnDamage(bool isHit, std::string, int amount) {
  if (isHit && amount > 0) Animator().SetTrigger("Hit");
}

engine::Animator& CameraShaker::Animator() const { return *engine::Ref(Owner().Find<engine::Animator>()); }

bool CameraShaker::IsNear() const {
  constexpr float kFar = 250;  // metres from the dove's origin
  return glm::length(Owner().Position()) < kFar;
}

void CameraShaker::Blow() {
  if (IsNear()) Animator().SetTrigger("Blow");
}

void CameraShaker::Shake(bool isShaken) { Animator().SetBool("Shaking", isShaken && IsNear()); }

void CameraShaker::Vibrate() {
  if (_settings) _settings->HandleVibration();
}

void CameraShaker::Rumble() { IsNear() ? Vibrate() : Shake(false); }

}  // namespace game::player
