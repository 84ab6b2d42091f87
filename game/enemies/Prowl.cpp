#include "game/enemies/Prowl.hpp"

#include "engine/scene/Describe.hpp"

namespace game::enemies {

COMPONENT(Prowl)

glm::vec3 Prowl::Around(const glm::vec3& prey) const {
  glm::vec3 away = Owner().Position() - prey;
  away.y = 0;
  if (glm::length(away) < 0.01f) return prey;
  const float side = Owner().Id() % 2 ? 1.f : -1.f;
  return prey + engine::FromAngles({0, side * _angle, 0}) * glm::normalize(away) * _distance;
}

}  // namespace game::enemies
