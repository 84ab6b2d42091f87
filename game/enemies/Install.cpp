#include "game/enemies/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/enemies/BotEquipmentManager.hpp"
#include "game/enemies/BotGenerator.hpp"
#include "game/enemies/BrutalEnemyHealthBars.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/DoveNavMeshUpdater.hpp"
#include "game/enemies/EnemyBrain.hpp"
#include "game/enemies/EnemySpawingManager.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/enemies/IslandBots.hpp"
#include "game/enemies/NightRaids.hpp"
#include "game/enemies/SharkDoveAttack.hpp"
#include "game/enemies/SharkTriggers.hpp"

namespace game::enemies {
namespace {

/// Services that the enemies share.
void InstallBrains(engine::Container& scene) {
  scene.Bind<EnemyBrainExecutorManager>();
  scene.Bind<EnemyBrainTriggerListener>();
  scene.Bind<DamageRecipientsWasBorn>();
  scene.Bind<DamageRecipientsLocatorManager>().AtStart();
  scene.Bind<BrutalEnemyHealthBars>();
}

void InstallSharks(engine::Container& scene) {
  scene.BindInstance(engine::Asset<PriorityForShark>("PriorityForShark"));
  scene.Bind<BrutalSharkDoveAttackPath>();
  scene.Bind<BrutalSharkStartAttackDoveTrigger, IEnemyBrainTrigger>();
  scene.Bind<BrutalSharkEnemyMusicExecutor, IEnemyBrainExecutor>();
  scene.Bind<BrutalSharkGetIntoPositionForDoveAttackExecutor, IEnemyBrainExecutor>();
  scene.Bind<EnemyScreenShakeExecutor, IEnemyBrainExecutor>();
  scene.Bind<EnemySpawingManager, core::IStepable>().AtStart();
}

void InstallBots(engine::Container& scene) {
  scene.BindInstance(engine::Asset<BotsData>("BotsData"));
  scene.Bind<NickGenerator>().AtStart();
  scene.Bind<BotEquipmentManager, IBotEquipment>().AtStart();
  scene.Bind<BotGenerator, IBotGenerator>();
  scene.Bind<IslandBotGenerator, IPlaceBotGenerator>();
  scene.Bind<DotMarkerCreator, IDotMarkerCreator>();
  scene.Bind<BuildAStarNavMesh, IBuildNavMesh>();
}

/// Enemies who come over the sea, and their vehicles.
void InstallRaids(engine::Container& scene) {
  scene.BindInstance(engine::Asset<ModelVehicles>("ModelVehicles"));
  scene.BindInstance(engine::Asset<NightRaidsSettings>("NightRaids"));
  scene.Bind<VehiclesSpawingManager>().AtStart();
  scene.Bind<NightRaids>().AtStart();
  scene.Bind<DoveNavMeshUpdater>();
}

}  // namespace

void InstallEnemiesOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<EnemyModels>("EnemyModels"));
  scene.BindInstance(engine::Asset<Managers>("Managers"));
  InstallBrains(scene);
  InstallSharks(scene);
  InstallBots(scene);
  InstallRaids(scene);
  scene.Bind<EnemyFabric>();
  scene.Bind<EnemySpawingManagerForIsland>().AtStart();
  scene.Bind<CheckAggressiveEnemyNear>();
}

}  // namespace game::enemies
