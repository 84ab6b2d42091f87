// Makes and removes the enemies of the island that the player visits. Also pauses all enemies of the scene
// together with the game.
#pragma once

#include "game/core/WindowSignals.hpp"
#include "game/enemies/EnemyFabric.hpp"

namespace game::enemies {

class EnemySpawingManagerForIsland {
 public:
  EnemySpawingManagerForIsland();

  /// Makes an enemy that stands and faces as `place` does. Null when it can't be made.
  IEnemyManager* Spawn(const EnemyIndex& index, const engine::Object& place);
  IEnemyManager* Spawn(const EnemyIndex& index, const glm::vec3& position, const glm::vec3& angles = {});
  void CreateCrab(const glm::vec3& position);
  void RemoveAllEnemies();

 private:
  void OnPauseInGame(bool isPause);

  EnemyFabric& _enemyFabric = engine::Bound();
  std::vector<int> _enemies;  // the ids of their bodies
};

}  // namespace game::enemies
