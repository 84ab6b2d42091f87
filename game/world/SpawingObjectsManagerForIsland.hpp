// The enemies and the trash on the island that the player visits.
#pragma once

#include <map>

#include "game/core/EnemySignals.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/world/EnvironmentModel.hpp"
#include "game/world/IslandModel.hpp"

namespace game::world {

class SpawingObjectsManagerForIsland {
 public:
  SpawingObjectsManagerForIsland();

  /// Puts the island's enemies at its places. The model has to exist until `Destroy`, since killed enemies
  /// are removed from it.
  void Create(const EnvironmentModel& places, IslandModel& model);
  void Destroy();
  /// Does nothing on an island that has its trash already.
  void CreateTrash(const IslandModel& model, const EnvironmentModel& places);
  void DestroyTrash(const std::string& island);
  /// Makes one or two crabs near the middle.
  void CreateAnimals(const glm::vec3& center);

 private:
  void CreateEnemy(enemies::EnemyIndex& enemy, const engine::Object& place);
  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned);

  enemies::EnemySpawingManagerForIsland& _enemySpawing = engine::Bound();
  IslandModel* _model = nullptr;
  std::map<std::string, std::vector<engine::Ref<engine::Object>>> _trashes;  // by island
};

}  // namespace game::world
