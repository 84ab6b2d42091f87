#include "game/enemies/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"

namespace game::enemies {

void InstallEnemiesOfScene(engine::Container& scene) {
  scene.Bind<CheckAggressiveEnemyNear>();
  scene.BindInstance(engine::Asset<EnemyModels>("EnemyModels"));
  scene.BindInstance(engine::Asset<Managers>("Managers"));
  scene.Bind<EnemyFabric>();
  scene.Bind<EnemySpawingManagerForIsland>();
}

}  // namespace game::enemies
