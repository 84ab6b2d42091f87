#include "game/enemies/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"

namespace game::enemies {

void InstallEnemiesOfScene(engine::Container& scene) { scene.Bind<CheckAggressiveEnemyNear>(); }

}  // namespace game::enemies
