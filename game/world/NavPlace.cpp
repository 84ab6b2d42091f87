#include "game/world/NavPlace.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(NavPlace)

engine::Box NavPlace::Area() const {
  if (const auto* const box = Owner().Find<engine::BoxCollider>()) return box->Bounds();
  constexpr float kDeep = -1.5f;
  glm::vec3 low(1e6f), high(-1e6f);
  for (const engine::Collider* const each : Owner().FindAllBelow<engine::Collider>()) {
    const engine::Box bounds = each->Bounds();
    if (each->IsTrigger() || bounds.Max().y < kDeep) continue;
    low = glm::min(low, bounds.Min());
    high = glm::max(high, bounds.Max());
  }
  return {(low + high) / 2.f, glm::max((high - low) / 2.f, 0.f)};
}

}  // namespace game::world
