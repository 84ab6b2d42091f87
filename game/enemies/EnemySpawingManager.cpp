#include "game/enemies/EnemySpawingManager.hpp"

#include "engine/base/Clock.hpp"

namespace game::enemies {

EnemySpawingManager::EnemySpawingManager() {
  engine::Bound<core::Pause>().Listen(this, &EnemySpawingManager::OnPauseInGame);
  engine::Bound<core::EnemyDestroy>().Listen(this, &EnemySpawingManager::OnEnemyDestroy);
}

void EnemySpawingManager::OnEnemyDestroy(IEnemyManager& enemy, bool isTakenAway) {
  if (isTakenAway || enemy.GetModel().Index.Uid != "Shark") return;
  _sharkDetector.SetSharkAlive(false);
  _alertsHide.Fire(core::AlertTypes::SecondEnemy);
  _dead = enemy.GetObject();
  _timeDestroyShark = engine::clock::Game() + _extraSettings.TimeDestroySharkDrop;
}

void EnemySpawingManager::Step() {
  const double now = engine::clock::Game();
  if (_dead && now >= _timeDestroyShark) RemoveBody();
  if (_enemyFabric.HasManager("Shark")) return;
  if (!_timeFindShark) _timeFindShark = now + _extraSettings.TimeForResurrectionShark;
  if (now >= *_timeFindShark) CreateShark();
}

void EnemySpawingManager::RemoveBody() {
  _enemyFabric.Destroy(*_dead, true);
  _dead = nullptr;
  _timeFindShark = engine::clock::Game() + 1;
}

void EnemySpawingManager::CreateShark() {
  _timeFindShark.reset();
  _sharkDetector.SetSharkAlive(_enemyFabric.Create({.Uid = "Shark"}, glm::vec3(0)));
}

}  // namespace game::enemies
