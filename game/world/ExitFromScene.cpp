#include "game/world/ExitFromScene.hpp"

#include "game/core/Lessons.hpp"

#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"

namespace game::world {

void ExitFromScene::Inject(story::GoHomeDove& goHomeDove, player::MovementController& movement) {
  _goHomeDove = &goHomeDove;
  _movement = &movement;
}

void ExitFromScene::OnTriggerEnter(engine::Collider& other) {
  const glm::vec3 way = other.Owner().Position() - Owner().Position();
  if (glm::length(glm::vec2(way.x, way.z)) < _lake) return;
  const bool isLeaving = _isEnable && other.Owner().Tag() == "Player" &&
                         !*core::Lessons::IslandDropQuest && _movement->IsOnIsland();
  if (!isLeaving) return;
  _isBackingIn = FacesLand(other.Owner());
  if (!_isBackingIn) _goHomeDove->Fire();
}

void ExitFromScene::OnTriggerStay(engine::Collider& other) {
  if (!_isBackingIn || other.Owner().Tag() != "Player" || FacesLand(other.Owner())) return;
  _isBackingIn = false;
  _goHomeDove->Fire();
}

bool ExitFromScene::FacesLand(const engine::Object& player) const {
  const glm::vec3 way = player.Position() - Owner().Position(), ahead = player.Forward();
  return way.x * ahead.x + way.z * ahead.z < 0;
}

COMPONENT(ExitFromScene)

}  // namespace game::world
