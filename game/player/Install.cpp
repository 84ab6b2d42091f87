#include "game/player/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/ArmsSwitcher.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/player/CharacteristicsManager.hpp"
#include "game/player/DeathController.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/Hook.hpp"
#include "game/player/LevelUpManager.hpp"
#include "game/player/LowStatusManager.hpp"
#include "game/player/Movement.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/PickablesManager.hpp"
#include "game/player/Pickup.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/player/PlayerStatusManager.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/player/SpecialItems.hpp"
#include "game/player/StatisticsWindow.hpp"
#include "game/player/UIGameWorldRaycast.hpp"
#include "game/startup/Resources.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::player {
namespace {

/// The arms hang on the object that asks for them; a scene without one has none.
void BindArms(engine::Container& scene) {
  const auto* const place = engine::World::Find<ArmsInitializer>();
  if (!place) return;
  using startup::ResourceManager, startup::ResourceFolders;
  engine::BindCopy<ArmsDrawer>(
      scene, {ResourceManager::GetPath(ResourceFolders::Player, "FirstPersonCamera")}, place->Owner())
      .AtStart();
}

}  // namespace

void InstallPlayer(engine::Container& run) { run.Bind<PlayerManager>().AtStart(); }

void InstallDebris(engine::Container& scene) {
  scene.BindInstance(engine::Asset<PickableSpawner::Settings>("PickableSpawner"));
  scene.BindInstance(engine::Asset<FloatingItemsManager::Settings>("FloatingItemsManager"));
  engine::BindNew<PoolManager>(scene, "PoolManager");
  scene.Bind<PickablesManager>();
  scene.Bind<SpecialItemsDelayDirector>();
}

void InstallPlayerOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<items::ArmsData>("ArmsData"));
  scene.Bind<ArmsSwitcherSignal>();
  engine::BindFound<Movement>(scene);
  BindArms(scene);
  scene.BindInstance(engine::Asset<StatusesSettings>("StatusesSettings"));
  scene.BindInstance(engine::Asset<HealthRegenerationSettings>("HealthRegenerationSettings"));
  scene.BindInstance(engine::Asset<EventParams>("EventParams"));
  scene.Bind<PlayerStatus>();
  scene.Bind<BlackWaterManager>();
  scene.Bind<ScoreItemsForGameOver>();
  scene.Bind<DropFromPlayerManager>();
  scene.BindInstance(engine::Asset<MovementControllerSettings>("MovementControllerSettings"));
  scene.Bind<BlockWhenMoveOnDove>();
  scene.BindInstance(engine::Asset<CharacteristicsData>("CharacteristicsData"));
  scene.BindOnly<CharacteristicsManager, ICharacteristicManager>();
  scene.BindInstance(engine::Asset<EffectsData>("EffectsData"));
  scene.Bind<OnConsumeFor>();
  scene.Bind<EffectsManager>();
  scene.BindInstance(engine::Asset<WeaponModels>("WeaponModels"));
  scene.Bind<Armor>();
  scene.Bind<LevelUpManager>();
  ui::BindWindow<ui::Shading>(scene, "DeathShading", ui::WindowType::Interface).For<DeathController>();
  scene.BindInstance(engine::Asset<Pickup::Settings>("Pickup"));
  scene.BindInstance(engine::Asset<PickupContainer::Settings>("PickupContainer"));
  scene.BindInstance(engine::Asset<Station::Settings>("Station"));
  scene.Bind<UIGameWorldRaycast::Signals>();
  engine::BindCopy<HookDrawer>(scene, {"Player/Hook"});
  InstallDebris(scene);
}

void InstallPlayerPanels(engine::Container& scene) {
  scene.BindInstance(engine::Asset<ClothData>("ClothData"));
  engine::BindCopy<Player3dView>(scene, {"Player/Player3dCamera"});
  ui::BindWindow<UiEffectPanel>(scene, "EffectPanel", ui::WindowType::Interface);
  scene.Bind<EffectViewManager, hud::IHud>();
}

void InstallGameOver(engine::Container& scene) {
  scene.Bind<BlackWaterManager>();
  scene.Bind<windows::RespawnWindowManager>();
  ui::BindWindow<StatisticsWindowView>(scene, "StatisticsWindow", ui::WindowType::Control);
  ui::BindManager<StatisticsWindowManager>(scene);
  ui::BindManager<BlackWaterBuyManager>(scene);
  ui::EnterTo<StatisticsWindowManager>(scene);
}

}  // namespace game::player
