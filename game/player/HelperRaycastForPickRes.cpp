#include "game/player/HelperRaycastForPickRes.hpp"

#include "engine/graphics/Camera.hpp"

namespace game::player {

void HelperRaycastForPickRes::Step() {
  _isSecondStep = !_isSecondStep;
  // What grows on the dove stands apart from what islands have.
  if (_isSecondStep) _target = RayCast({IsPlayerOnIsland() ? "ResOnIsland" : "ResOnIslandExisting"});
}

auto HelperRaycastForPickRes::RayCast(engine::LayerMask mask) const -> Target {
  constexpr float kReach = 2;
  const engine::Camera* const camera = engine::Camera::Main();
  const auto hit = camera ? engine::physics::Cast(camera->CenterRay(), kReach, mask) : std::nullopt;
  const auto* const marker = hit ? hit->HitObject().Find<world::ResOnIslandComponentMarker>() : nullptr;
  if (!marker || marker->Disabled) return {};
  return {hit->HitObject(), hit->point, _data.Get(marker->Type)};
}

}  // namespace game::player
