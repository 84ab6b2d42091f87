#include "game/stations/UIStationComponent.hpp"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Caster.hpp"

namespace game::stations {

COMPONENT(UIStationComponent)
COMPONENT(StationComponent)

UIStationComponent* UIStationComponent::OfType(const std::string& station) {
  const auto stations = engine::World::FindAll<UIStationComponent>();
  const auto found = std::ranges::find(stations, station, &UIStationComponent::Station);
  return found == stations.end() ? nullptr : *found;
}

bool UIStationComponent::IsMetBy(const engine::physics::Ray& ray) const {
  return std::isfinite(engine::IntersectRay(Owner(), ray));
}

void UIStationComponent::KeepMet(std::vector<engine::physics::Hit>& hits, const engine::physics::Ray& ray) {
  const auto of = [](const engine::physics::Hit& hit) { return hit.HitObject().Find<UIStationComponent>(); };
  if (hits.size() < 2) return;
  static const engine::LayerMask kAsSeen{"DropContainer", "Item"};  // layers whose colliders fit the models
  const auto isMet = [&](const engine::physics::Hit& hit) {
    return of(hit) ? of(hit)->IsMetBy(ray) : kAsSeen.Has(hit.HitObject().Layer());
  };
  if (std::ranges::any_of(hits, isMet))
    std::erase_if(hits, [&](const engine::physics::Hit& hit) { return of(hit) && !isMet(hit); });
}

UIStationComponent* UIStationComponent::InSight(const engine::physics::Ray& ray, float reach,
                                                engine::LayerMask layers) {
  const auto of = [](const engine::physics::Hit& hit) { return hit.HitObject().Find<UIStationComponent>(); };
  auto hits = engine::physics::RaycastAll(ray, reach, layers);
  const auto isHidden = [&](const auto& hit) { return !of(hit) || !core::IsSeen(hit, ray.from); };
  hits.erase(std::ranges::find_if(hits, isHidden), hits.end());
  KeepMet(hits, ray);
  return hits.empty() ? nullptr : of(hits.front());
}

}  // namespace game::stations
