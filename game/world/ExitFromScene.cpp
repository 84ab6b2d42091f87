#include "game/world/ExitFromScene.hpp"

#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"
#include "game/quests/QuestManager.hpp"

namespace game::world {

void ExitFromScene::Inject(story::GoHomeDove& goHomeDove, player::MovementController& movement) {
  _goHomeDove = &goHomeDove;
  _movement = &movement;
}

void ExitFromScene::OnTriggerEnter(engine::Collider& other) {
  const glm::vec3 way = other.Owner().Position() - Owner().Position();
  if (glm::length(glm::vec2(way.x, way.z)) < _lake) return;
  if (_isEnable && other.Owner().Tag() == "Player" && !*quests::QuestManager::IslandDropQuest &&
      _movement->IsOnIsland())
    _goHomeDove->Fire();
}

COMPONENT(ExitFromScene)

}  // namespace game::world
