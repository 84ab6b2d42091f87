#include "game/world/NavPlace.hpp"

#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(NavPlace)
COMPONENT(MeshBase)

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

glm::vec3 MeshBase::GetSize() const {
  return engine::Ref(Owner().Find<engine::Model>())->Bounds().half * 2.f;
}

engine::Box MeshBase::Area() const { return {Owner().Position() + glm::vec3(0, 1, 0), GetSize() / 2.f}; }

}  // namespace game::world
