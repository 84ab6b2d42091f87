#include "game/world/ExitFromScene.hpp"

#include "engine/scene/Describe.hpp"
#include "game/quests/QuestManager.hpp"

namespace game::world {

void ExitFromScene::Inject(story::GoHomeDove& goHomeDove, player::MovementController& movement) {
  _goHomeDove = &goHomeDove;
  _movement = &movement;
}

void ExitFromScene::OnTriggerEnter(engine::Collider& other) {
  if (_isEnable && other.Owner().Tag() == "Player" && !*quests::QuestManager::IslandDropQuest &&
      _movement->IsOnIsland())
    _goHomeDove->Fire();
}

COMPONENT(ExitFromScene)

}  // namespace game::world
