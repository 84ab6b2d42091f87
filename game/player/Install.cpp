#include "game/player/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/GameStarter.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PickablesManager.hpp"

namespace game::player {

void InstallPlayer(engine::Container& run) { run.Bind<PlayerManager>().AtStart(); }

void InstallDebris(engine::Container& scene) {
  scene.BindInstance(engine::Asset<PickableSpawner::Settings>("PickableSpawner"));
  scene.BindInstance(engine::Asset<FloatingItemsManager::Settings>("FloatingItemsManager"));
  engine::BindNew<PoolManager>(scene, "PoolManager");
  scene.Bind<PickableSpawner>();
  scene.Bind<FloatingItemsManager>();
  scene.Bind<PickablesManager>();
}

void InstallPlayerOfScene(engine::Container& scene) {
  engine::BindFound<Movement>(scene);
  scene.BindInstance(engine::Asset<StatusesSettings>("StatusesSettings"));
  scene.BindInstance(engine::Asset<HealthRegenerationSettings>("HealthRegenerationSettings"));
  scene.Bind<PlayerStatus>();
  scene.Bind<BlackWaterManager>();
  scene.Bind<ScoreItemsForGameOver>();
  scene.BindOnly<CharacteristicsManager, ICharacteristicManager>();
  scene.Bind<EffectsManager>();
  InstallDebris(scene);
  scene.Bind<GameStarter>().AtStart().InitializeFirst();
}

}  // namespace game::player
