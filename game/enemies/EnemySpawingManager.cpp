#include "game/enemies/EnemySpawingManager.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"

namespace game::enemies {
namespace {

/// True for sharks of lakes, too.
bool IsShark(const IEnemyManager& enemy) { return engine::Contains(enemy.GetTruncateUid(), "Shark"); }

}  // namespace

EnemySpawingManager::EnemySpawingManager() {
  engine::Bound<core::Pause>().Listen(this, &EnemySpawingManager::OnPauseInGame);
  engine::Bound<core::EnemyDestroy>().Listen(this, &EnemySpawingManager::OnEnemyDestroy);
}

std::vector<IEnemyManager*> EnemySpawingManager::Sharks(bool isAlive) const {
  std::vector<IEnemyManager*> sharks = _enemyFabric.GetManagers();
  std::erase_if(sharks,
                [=](const IEnemyManager* each) { return !IsShark(*each) || each->IsAlive() != isAlive; });
  return sharks;
}

void EnemySpawingManager::OnEnemyDestroy(IEnemyManager& enemy, bool isDespawned) {
  if (isDespawned || !IsShark(enemy)) return;
  _sharkDetector.SetSharkAlive(!Sharks(true).empty());
  _alertsHide.Fire(core::AlertTypes::SecondEnemy);
  _timeFindShark.reset();
  _timeDestroyShark = engine::clock::Game() + _extraSettings.TimeDestroySharkDrop;
}

void EnemySpawingManager::Step() {
  const double now = engine::clock::Game();
  if (_timeDestroyShark && now >= *_timeDestroyShark) RemoveBodies();
  if (_enemyFabric.HasManager("Shark")) return;
  if (!_timeFindShark) _timeFindShark = now + _extraSettings.TimeForResurrectionShark;
  if (now >= *_timeFindShark) CreateShark();
}

void EnemySpawingManager::SendShark(const glm::vec3& center, float radius) {
  _center = center;
  _radius = radius;
  if (!Sharks(true).empty()) _enemyFabric.SetSharkNewPlace("Shark", center, radius);
}

void EnemySpawingManager::RemoveBodies() {
  _timeDestroyShark.reset();
  for (const IEnemyManager* const shark : Sharks(false))
    if (engine::Object* const body = shark->GetObject()) _enemyFabric.Destroy(*body, true);
  _timeFindShark = engine::clock::Game() + 1;
}

void EnemySpawingManager::CreateShark() {
  _timeFindShark.reset();
  IEnemyManager* const shark = _enemyFabric.Create({.Uid = "Shark"}, glm::vec3(0));
  _sharkDetector.SetSharkAlive(shark);
  if (!shark || _center == glm::vec3(0)) return;
  _enemyFabric.SetSharkNewPlace("Shark", _center, _radius);
  shark->StartEnemy();  // comes out of the deep there
}

}  // namespace game::enemies
