#include "game/player/HelperRaycastForPickRes.hpp"

#include "engine/graphics/Camera.hpp"
#include "game/core/Caster.hpp"

namespace game::player {

void HelperRaycastForPickRes::Step() {
  _isSecondStep = !_isSecondStep;
  if (_isSecondStep) _target = RayCast();
}

auto HelperRaycastForPickRes::RayCast() const -> Target {
  constexpr float kReach = 2;
  static const engine::LayerMask kMask{"ResOnIsland", "ResOnIslandExisting"};  // on islands, and on the dove
  const engine::Camera* const camera = engine::Camera::Main();
  const auto hit = camera ? engine::physics::Raycast(camera->CenterRay(), kReach, kMask) : std::nullopt;
  const auto* const marker = hit ? hit->HitObject().Find<world::ResOnIslandComponentMarker>() : nullptr;
  if (!marker || marker->Disabled || !core::IsSeen(*hit, camera->CenterRay().from)) return {};
  return {hit->HitObject(), hit->point, _data.Get(marker->Type)};
}

}  // namespace game::player
