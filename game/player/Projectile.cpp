#include "game/player/Projectile.hpp"

#include <glm/geometric.hpp>

namespace game::player {

std::optional<engine::physics::Hit> MoveProjectile(engine::Object& thing, glm::vec3& velocity, float gravity,
                                                   float seconds, engine::LayerMask mask) {
  const glm::vec3 from = thing.Position(), step = velocity * seconds;
  const float way = glm::length(step);
  if (way <= 0) return std::nullopt;
  if (const auto hit = engine::physics::Raycast({from, step}, way, mask)) return hit;
  thing.SetPosition(from + step);
  thing.LookAt(from + step * 2.f);
  velocity.y -= gravity * seconds;
  return std::nullopt;
}

}  // namespace game::player
