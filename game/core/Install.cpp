#include "game/core/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSaver.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/FreezeShownDublons.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayTime.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/Timers.hpp"
#include "game/core/Timestamp.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::core {

void InstallCore(engine::Container& run) {
  run.Bind<UnloadLevel>();
  run.Bind<LevelManager>();
  run.Bind<SharkAttacked>();
  run.Bind<SharkDoveAttack>();

  run.Bind<StatisticsInc>();
  run.Bind<StatisticsAdd>();
  run.Bind<StatisticsSet>();
  run.Bind<StatisticEvent>();
  run.Bind<StatisticsChange>();
  run.Bind<StatisticsHappened>();
  run.Bind<StatisticsManager>().AtStart();
  run.Bind<ObserverManager>();

  engine::BindNew<RoutineHost>(run, "RoutineHost").AtStart();

  run.Bind<OnTimeFetched>();
  run.Bind<EpochLinuxTimeParser, ITimestampParser>();
  run.Bind<AsyncProcessor>();
  run.Bind<MockTimestamp, ITimestamp>();
  run.BindOnly<DateTimeProvider, BaseTimeProvider>();
  run.Bind<DateTimeProvider>();
  run.Bind<TimeExit>();
  run.Bind<TimersManager>();
  run.BindInstance(engine::Asset<Timers>("Timers"));
  run.Bind<EndGameTimer>();
  run.Bind<StoodStill>();
  engine::BindNew<GameTimer>(run, "GameTimer").AtStart();
}

void InstallCurrency(engine::Container& scene) {
  scene.Bind<DublonSignals::Subtract>();
  scene.Bind<DublonSignals::Add>();
  scene.Bind<DublonSignals::DublonsRefresh>();
  scene.Bind<FreezeShownDublons>();
  scene.Bind<DublonSignals::DelayedSubtract>();
  scene.Bind<DublonSignals>();
}

void InstallCoreOfScene(engine::Container& scene) {
  InstallCurrency(scene);
  scene.Bind<AlertsShow>();
  scene.Bind<AlertsHide>();
  scene.Bind<NoticeShow>();
  scene.Bind<TutorialAlertsShow>();
  scene.Bind<TutorialAlertsHide>();
  scene.Bind<GameTimeManager>();
  scene.Bind<StepableManager>().AtStart();
  scene.Bind<CraftSaver>();
  scene.Bind<OnInterfaceInitialized>();
  scene.Bind<AddMessage>();
  scene.Bind<Die>();
  scene.Bind<Damage>();
  scene.Bind<EffectDamage>();
  scene.Bind<DamageOnZombieDove>();
  scene.Bind<DamageWithPosition>();
  scene.Bind<RemoveItem>();
  scene.Bind<AddItemGroup>();
  scene.Bind<AddItemGroupSuccessfully>();
  scene.Bind<ItemsRefresh>();
  scene.Bind<Consume>();
  scene.Bind<HideBeltBar>();
  scene.Bind<ItemCrafted>();
  scene.Bind<ResourceCollected>();
  scene.Bind<Swimming>();
  scene.Bind<OpenStation>();
  scene.Bind<GrowerDropTake>();
  scene.Bind<GrowerDropMarkerClick>();
  scene.Bind<OpenDropContainer>();
  scene.Bind<DestroyDropContainer>();
  scene.Bind<CloseDropContainer>();
  scene.Bind<OnPickupDropContainer>();
  scene.Bind<AddExpirience>();
  scene.Bind<LevelUpSignal>();
  scene.Bind<AddQuantityExperience>();
  scene.Bind<RecipeSelect>();
  scene.Bind<RecipeReset>();
  scene.Bind<TabSwitchNow>();
  scene.Bind<RecipeStudyInProgress>();
  scene.Bind<CraftBuilding>();
  scene.Bind<StationRecipeSelect>();
  scene.Bind<StationRecipeReset>();
  scene.Bind<ScreenStateChange>();
  scene.Bind<BackpackClose>();
  scene.Bind<ResetBuilding>();
  scene.Bind<InventoryNext>();
  scene.Bind<PlayerBackpackActivate>();
  scene.Bind<LockInput>();
  scene.Bind<TutorialStepDone>();
  scene.Bind<TutorialDone>();
  scene.Bind<TutorialQuestStart>();
  scene.Bind<AddSpecialItem>();
  scene.Bind<RemoveSpecialItem>();
  scene.Bind<ScreenMessage>();
  scene.Bind<AddItemMessage>();
  scene.Bind<ShowStatus>();
  scene.Bind<HideStatus>();
  scene.Bind<ShowMessage>();
  scene.Bind<HideMessage>();
  scene.Bind<TimeHideMessage>();
  scene.Bind<CollectItems>();
  scene.Bind<PlayerLookAt>();
  scene.Bind<PlayerStopLookAt>();
  scene.Bind<SpawnSpecialPickable>();
  scene.Bind<TestSpawnPickable>();
  scene.Bind<TestAdvSwitch>();
  scene.Bind<RenewSpawnFloatingItems>();
  scene.Bind<AutoMove>();
  scene.Bind<PlayerOnIsland>();
  scene.Bind<PressButton>();
  scene.Bind<SwitchToSlot>();
  scene.Bind<LongrangeHit>();
  scene.Bind<CreateDropFromPlayer>();
  scene.Bind<ChangePositionForDropFromPlayer>();
  scene.Bind<OpenWindow>();
  scene.Bind<DisableFishing>();
  scene.Bind<WantCrafting>();
  scene.Bind<CharacteristicChanged>();
  scene.Bind<EnemyCreate>();
  scene.Bind<EnemyDestroy>();
  scene.Bind<EnemyEscape>();
  scene.Bind<VehicleArrivedToPoint>();
  scene.Bind<VehicleDestroy>();
  scene.Bind<VehiclePause>();
  scene.Bind<VehicleManagement>();
  scene.Bind<OnPickUp>();
  scene.Bind<OnUse>();
  scene.Bind<GetPickable>();
  scene.Bind<DoPickup>();
  scene.Bind<PutInPlayer>();
  scene.Bind<PutInBelt>();
  scene.Bind<StatusSignals>();
}

}  // namespace game::core
