#include "game/player/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Install.hpp"
#include "game/player/ActionWithItemsManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/ArmsSwitcher.hpp"
#include "game/player/Axe.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/player/Build.hpp"
#include "game/player/BuildingHealthBarManager.hpp"
#include "game/player/CharacteristicsManager.hpp"
#include "game/player/DeathController.hpp"
#include "game/player/DestroyLiveBuildings.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/player/DublonChests.hpp"
#include "game/player/EffectViewManager.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/Fishing.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/Fx.hpp"
#include "game/player/GameStarter.hpp"
#include "game/player/HealthBarManager.hpp"
#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/Hook.hpp"
#include "game/player/Interactions.hpp"
#include "game/player/ItemsForConsume.hpp"
#include "game/player/LevelUpManager.hpp"
#include "game/player/LongrangeWeapon.hpp"
#include "game/player/LowStatusManager.hpp"
#include "game/player/Movement.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/PickWithItem.hpp"
#include "game/player/PickablesManager.hpp"
#include "game/player/Pickup.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/player/PlayerStatusManager.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/player/ScreenShaking.hpp"
#include "game/player/SpecialItems.hpp"
#include "game/player/StatisticsWindow.hpp"
#include "game/player/StatusManager.hpp"
#include "game/player/UIGameWorldRaycast.hpp"
#include "game/shop/Install.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::player {
namespace {

/// Hangs the arms on the object with an ArmsInitializer. A scene without one has no arms.
void BindArms(engine::Container& scene) {
  const auto* const place = engine::World::Find<ArmsInitializer>();
  if (!place) return;
  using bundles::ResourceManager, bundles::ResourceFolders;
  engine::BindCopy<ArmsDrawer>(
      scene, {ResourceManager::GetPath(ResourceFolders::Player, "FirstPersonCamera")}, place->Owner())
      .AtStart();
}

void InstallActivities(engine::Container& scene) {
  scene.Bind<Weapon, IActivity>();
  scene.Bind<Bow, IActivity>();
  scene.Bind<Pistol, IActivity>();
  scene.Bind<Hook, IActivity>();
  scene.Bind<Axe, IActivity>();
  scene.Bind<DestroyLiveBuildings, IActivity>();
  scene.Bind<HelperRaycastForPickRes, core::IStepable>();
  scene.Bind<PickWithItem, IActivity>();
  scene.Bind<Pickup, IActivity>();
  scene.Bind<Station, IActivity>();
  scene.Bind<Build, IActivity>();
  scene.Bind<BuildSpecial, IActivity>();
  scene.Bind<Fishing, IActivity>();
  scene.Bind<PickupContainer, IActivity>();
  scene.Bind<Interaction, IActivity>();
  scene.Bind<InteractionUpClose, IActivity>();
  scene.Bind<InteractionForBunkerDoor, IActivity>();
  scene.Bind<ActivityController, core::IStepable>();
  scene.BindInstance(engine::Asset<Pickup::Settings>("Pickup"));
  scene.BindInstance(engine::Asset<PickupContainer::Settings>("PickupContainer"));
  scene.BindInstance(engine::Asset<Station::Settings>("Station"));
  scene.BindInstance(engine::Asset<DestroyLiveBuildings::Settings>("DestroyLiveBuildings"));
}

void InstallDebris(engine::Container& scene) {
  scene.Bind<PickableSpawner, core::ILateStepable>();
  scene.Bind<FloatingItemsManager, core::IStepable>().AtStart();
  scene.BindInstance(engine::Asset<PickableSpawner::Settings>("PickableSpawner"));
  scene.BindInstance(engine::Asset<FloatingItemsManager::Settings>("FloatingItemsManager"));
  engine::BindNew<PoolManager>(scene, "PoolManager");
  scene.Bind<PickablesManager>();
  scene.Bind<SpecialItemsDelayDirector>();
  // What happens when a special floating thing is taken, by its kind.
  scene.Bind<DublonChestExe, ISpecialItemExe>();
  scene.Bind<DublonChestExeOf<2>, ISpecialItemExe>();
  scene.Bind<DublonChestExeOf<3>, ISpecialItemExe>();
  scene.Bind<DublonChestExeOf<4>, ISpecialItemExe>();
  scene.Bind<DublonChestExeOf<5>, ISpecialItemExe>();
  scene.Bind<DublonChestSpecial2Exe, ISpecialItemExe>();
  scene.Bind<SpecialItemsManager>().AtStart();
}

void InstallVitals(engine::Container& scene) {
  scene.BindInstance(engine::Asset<StatusesSettings>("StatusesSettings"));
  scene.BindInstance(engine::Asset<HealthRegenerationSettings>("HealthRegenerationSettings"));
  scene.BindInstance(engine::Asset<EventParams>("EventParams"));
  scene.BindInstance(engine::Asset<CharacteristicsData>("CharacteristicsData"));
  scene.BindInstance(engine::Asset<EffectsData>("EffectsData"));
  scene.Bind<PlayerStatus>();
  scene.BindOnly<CharacteristicsManager, ICharacteristicManager>();
  scene.Bind<OnConsumeFor>();
  scene.Bind<EffectsManager>();
  scene.Bind<StatusManager>().AtStart();
  scene.Bind<HealthRegeneratorManager>();
  scene.Bind<PlayerStatusManager>();
  scene.Bind<LowStatusManager, core::IStepable>();
  scene.Bind<ItemsForConsume>().AtStart();
  scene.Bind<ActionWithItemsManager, core::IStepable>();
  scene.Bind<LevelUpManager>();
  scene.Bind<Armor>();
  scene.Bind<ArmorDamage>().AtStart();
}

void InstallFight(engine::Container& scene) {
  ui::BindView<UIHealthBarView>(scene, "HealthBars");
  scene.Bind<HealthBarManager, hud::IHud, core::ILateStepable>();
  scene.Bind<BuildingHealthBarManager, core::IStepable>();
  scene.BindInstance(engine::Asset<FxDatabase>("FxDatabase"));
  scene.Bind<FxSpawner>().AtStart();
  scene.Bind<HitEffects>();
  scene.Bind<DamageManager>().AtStart();
}

void InstallDeath(engine::Container& scene) {
  scene.Bind<BlackWaterManager>();
  scene.Bind<ScoreItemsForGameOver>();
  scene.Bind<DropFromPlayerManager>();
  ui::BindView<hud::Shading>(scene, "DeathShading").For<DeathController>();
  scene.Bind<DeathController>().AtStart();
}

}  // namespace

void InstallPlayer(engine::Container& run) { run.Bind<PlayerManager>().AtStart(); }

void InstallPlayerOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<items::ArmsData>("ArmsData"));
  scene.BindInstance(engine::Asset<MovementControllerSettings>("MovementControllerSettings"));
  scene.BindInstance(engine::Asset<WeaponModels>("WeaponModels"));
  scene.BindInstance(engine::Asset<ClothData>("ClothData"));
  engine::BindFound<Movement>(scene);
  engine::BindFound<CameraShaker>(scene);
  BindArms(scene);
  engine::BindCopy<HookDrawer>(scene, {"Player/Hook"});
  engine::BindCopy<FishingDrawer>(scene, {"Player/FishingLine"});
  engine::BindCopy<FishingCatch>(scene, {"Player/FishingCatch"});
  scene.Bind<CarriedTools>();
  engine::BindCopy<Player3dView>(scene, {"Player/Player3dCamera"});
  scene.Bind<ArmsSwitcherSignal>();
  scene.Bind<BlockWhenMoveOnDove>();
  scene.Bind<MovementController, core::ILateStepable>();
  scene.Bind<Player3dManager>().AtStart();
  scene.Bind<UIGameWorldRaycast::Signals>();
  InstallVitals(scene);
  InstallFight(scene);
  InstallActivities(scene);
  InstallDebris(scene);
  InstallDeath(scene);
  ui::BindView<UiEffectPanel>(scene, "EffectPanel");
  scene.Bind<EffectViewManager, hud::IHud>();
  scene.Bind<GameStarter>().AtStart().InitializeFirst();
}

void InstallGameOver(engine::Container& scene) {
  scene.Bind<BlackWaterManager>();
  scene.Bind<RespawnWindowManager>();
  ui::BindWindow<StatisticsWindowView, StatisticsWindowManager>(scene, "StatisticsWindow",
                                                                ui::WindowType::Control);
  core::InstallCurrency(scene);
  shop::InstallPurchases(scene);
  ui::BindWindow<BlackWaterBuyWindow, BlackWaterBuyManager>(scene, "BuyBlackWaterWindow");
  ui::BindManager<MissingGoldManager>(scene);
  ui::EnterTo<StatisticsWindowManager>(scene);
}

}  // namespace game::player
