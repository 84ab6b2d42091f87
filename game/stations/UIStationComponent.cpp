#include "game/stations/UIStationComponent.hpp"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace game::stations {

COMPONENT(UIStationComponent)

namespace {

using engine::Mesh;
using engine::physics::Ray;

bool Meets(const Ray& ray, const Mesh::Corner* triangle) {
  const glm::vec3 one = triangle[1].position - triangle[0].position;
  const glm::vec3 other = triangle[2].position - triangle[0].position;
  const glm::vec3 across = glm::cross(ray.direction, other), way = ray.from - triangle[0].position;
  const float size = glm::dot(one, across);
  if (size == 0) return false;
  const glm::vec3 up = glm::cross(way, one);
  const float u = glm::dot(way, across) / size, v = glm::dot(ray.direction, up) / size;
  return u >= 0 && v >= 0 && u + v <= 1 && glm::dot(other, up) / size > 0;
}

bool Meets(const Ray& ray, const engine::Model& model) {
  if (!model.GetMesh()) return false;
  const glm::mat4 toModel = glm::inverse(model.Owner().Matrix());
  const Ray inside{toModel * glm::vec4(ray.from, 1), toModel * glm::vec4(ray.direction, 0)};
  for (const Mesh::Group& group : model.GetMesh()->Groups())
    for (size_t corner = 0; corner + 2 < group.corners.size(); corner += 3)
      if (Meets(inside, &group.corners[corner])) return true;
  return false;
}

}  // namespace

bool UIStationComponent::IsMetBy(const Ray& ray) const {
  return std::ranges::any_of(Owner().FindAllBelow<engine::Model>(),
                             [&](const engine::Model* model) { return Meets(ray, *model); });
}

void UIStationComponent::KeepMet(std::vector<engine::physics::Hit>& hits, const Ray& ray) {
  const auto of = [](const engine::physics::Hit& hit) { return hit.HitObject().Find<UIStationComponent>(); };
  if (hits.size() < 2) return;
  static const engine::LayerMask kContainers{"DropContainer"};  // as large as they look
  const auto isMet = [&](const engine::physics::Hit& hit) {
    return of(hit) ? of(hit)->IsMetBy(ray) : kContainers.Has(hit.HitObject().Layer());
  };
  if (std::ranges::any_of(hits, isMet))
    std::erase_if(hits, [&](const engine::physics::Hit& hit) { return of(hit) && !isMet(hit); });
}

}  // namespace game::stations
