#include "game/enemies/EnemySpawingManagerForIsland.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"

namespace game::enemies {

EnemySpawingManagerForIsland::EnemySpawingManagerForIsland() {
  engine::Bound<core::Pause>().Listen(this, &EnemySpawingManagerForIsland::OnPauseInGame);
}

void EnemySpawingManagerForIsland::OnPauseInGame(bool isPause) {
  for (IEnemyManager* const enemy : _enemyFabric.GetManagers()) isPause ? enemy->Pause() : enemy->Resume();
}

IEnemyManager* EnemySpawingManagerForIsland::Spawn(const EnemyIndex& index, const engine::Object& place) {
  return Spawn(index, place.Position(), place.Angles());
}

IEnemyManager* EnemySpawingManagerForIsland::Spawn(const EnemyIndex& index, const glm::vec3& position,
                                                   const glm::vec3& angles) {
  IEnemyManager* const enemy = _enemyFabric.Create(index, position, angles);
  if (enemy) _enemies.push_back(enemy->GetObject()->Id());
  return enemy;
}

void EnemySpawingManagerForIsland::CreateCrab(const glm::vec3& position) {
  Spawn({.Uid = "Crab"}, position, {0, engine::Chance().Float(0, 360), 0});
}

void EnemySpawingManagerForIsland::RemoveAllEnemies() {
  if (!_enemies.empty()) engine::LogInfo("enemy destroy " + std::to_string(_enemies.size()));
  for (const int body : std::exchange(_enemies, {})) {
    const IEnemyManager* const enemy = _enemyFabric.GetManager(body);
    if (enemy && enemy->GetObject()) _enemyFabric.Destroy(*enemy->GetObject(), false);
  }
}

}  // namespace game::enemies
