#include "game/world/ExitFromScene.hpp"

#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"

namespace game::world {

void ExitFromScene::Inject(core::GoHomeDove& goHomeDove, player::MovementController& movement) {
  _goHomeDove = &goHomeDove;
  _movement = &movement;
}

void ExitFromScene::OnFrame() {
  constexpr float kDry = 0.45f;   // the middle of a body whose feet are out of the water
  constexpr float kFarther = 30;  // metres
  const bool isElsewhere =
      _asked && (_movement->GetPosition().y > kDry || glm::length(WayOut()) > *_asked + kFarther);
  if (isElsewhere) _asked.reset();
}

void ExitFromScene::OnTriggerStay(engine::Collider& other) {
  if (_asked || !_isEnable || other.Owner().Tag() != "Player" || *core::Lessons::IslandDropQuest ||
      !_movement->IsOnIsland())
    return;
  const glm::vec3 way = WayOut();
  if (glm::length(way) < _lake || glm::dot(way, other.Owner().Forward()) < 0) return;
  _asked = glm::length(way);
  _goHomeDove->Fire();
}

/// From the island's middle to the player.
glm::vec3 ExitFromScene::WayOut() const {
  const glm::vec3 way = _movement->GetPosition() - Owner().Position();
  return {way.x, 0, way.z};
}

COMPONENT(ExitFromScene)

}  // namespace game::world
