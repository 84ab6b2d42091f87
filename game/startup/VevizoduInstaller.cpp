// The services of the game scene. Each feature binds its own windows, signals, tables and whoever merely
// waits to be asked; an order matters only to what lives by itself, and that order stands here.
#include "engine/container/Container.hpp"
#include "engine/scene/Bind.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "game/bundles/Install.hpp"
#include "game/construction/Install.hpp"
#include "game/core/CraftSaver.hpp"
#include "game/core/Install.hpp"
#include "game/core/PlayTime.hpp"
#include "game/core/Steps.hpp"
#include "game/enemies/Install.hpp"
#include "game/hud/Install.hpp"
#include "game/items/Install.hpp"
#include "game/leaderboards/Install.hpp"
#include "game/map/Install.hpp"
#include "game/player/ActionWithItemsManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/Build.hpp"
#include "game/player/DeathController.hpp"
#include "game/player/DublonChests.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/GameStarter.hpp"
#include "game/player/Hook.hpp"
#include "game/player/Install.hpp"
#include "game/player/Interactions.hpp"
#include "game/player/LowStatusManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/Pickup.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/player/PlayerStatusManager.hpp"
#include "game/player/StatusManager.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/progression/Install.hpp"
#include "game/quests/Install.hpp"
#include "game/save/Install.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/Install.hpp"
#include "game/startup/Beginning.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/Install.hpp"
#include "game/startup/Resources.hpp"
#include "game/stations/Install.hpp"
#include "game/story/Install.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"
#include "game/ui/ScreenEffects.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"
#include "game/windows/Install.hpp"
#include "game/world/Install.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::startup {
namespace {

/// Whoever binds them: in this order they are made, initialized, ticked, stepped and listed.
const std::vector<std::string> kTurns = {
    // What others stand on.
    "HealthRegeneratorManager", "PlayersAsBuyers", "NickGenerator", "GameTimeManager",
    "AddItemAfterSetNewInterface", "InterstitialController", "StepableManager", "GameSettings",
    "WindowsOpenSequencer", "PickableSpawner", "FloatingItemsManager", "WorldTimeManager", "QuestTextMessage",
    "DamageManager", "ItemsForConsume", "CrutchForUnknownIslandDiary", "VideoWatchSaver",
    // The play screen and the dove.
    "HudControlsManager", "SharkDetectorManager", "DamageShowManager", "HudBeltManager", "HudFishingBobber",
    "ThreeItemsInAppManager", "BuilderHelper", "ChangeModeBuilder", "NewBuildProxyReplacer",
    // Windows, quests, stations and what the player lives by.
    "HealthManager", "LowStatusManager", "BackpackManager", "BankButtonsListener", "SandboxAdvStarter",
    "TimeOffersManager", "FundedBoxShop", "LevelUpWindowStarter", "InventoryInfoManagerNEW",
    "DropContainerManagerOpened", "LotteryBoxWindowManager", "LongUnlockManager", "ActionWithItemsManager",
    "CraftRecipesStudiedManager", "CraftStudiedInfoManager", "UnblockSandboxRecipesManager",
    "StoryEndWindowStarter", "RedMarkEveryDayManager", "RedMarkerForModernShopManager", "SuperboxManager",
    "SuperboxManagerBase", "QuestsNewManager", "NewHudQuestManager", "QuestStarter",
    "UltraModernPrizeForSequenceManager", "QuestPanelDailyProhibitedManager", "EffectPanelManager",
    "CollectorWindowManager", "GrowerDropManager", "CollectorManager", "StationUpgradableManager",
    "StationUpgradeSuccessfully", "HudQuestManager", "ExpirienceManager", "SequenceStationPanelManager",
    "QuestManager", "AchievementsManager", "EventQuestStarter", "RadarAndLevelAnalyticManager",
    "DiaryAndAirplaneTimeOfferStarter", "StartSkillLearningQuestManager", "ItemsAnalyticManager",
    "QuestDoneHintManager", "EnabledButtonsInTutorialManager", "DeathController", "SaveGameManager",
    "MovementController", "PlayerStatusManager", "CraftingQueue", "ResourcesManager", "ConsoleManager",
    "InventoryObserver", "HudMarkerManager", "StationProgressManager", "SceneMarkerSystem",
    "SceneMarkerInteractionHint", "WinkFabric", "SpriteMarkerFabric", "StoryMarkerController",
    "HealthBarManager", "BuildingHealthBarManager", "MapEventsManager", "FlashRadarIcon", "AdvertiseShow",
    "Player3dManager", "DaysManager", "ArmorDamage", "DropFromPlayerManager", "DublonCounterManager",
    "ChestCounterManager",
    // What hands can do, the first that fits.
    "AddInventoryOffer", "CraftCounterManager", "HelperRaycastForPickRes", "Weapon", "Bow", "Pistol", "Hook",
    "Axe", "Build", "BuildSpecial", "Fishing", "PickWithPickaxe", "PickWithAxeForGrowerStation",
    "PickWithAxe", "PickWithEmptyHands", "Pickup", "Island", "Station", "PickupContainer",
    "DestroyLiveBuildings", "Interaction", "InteractionForBunkerDoor", "ActivityController",
    // Effects, enemies, islands.
    "EffectsManager", "StatusManager", "PlayerStuckChecker", "EnemyFabric", "EnemySpawingManager",
    "VehiclesSpawingManager", "BotEquipmentManager", "BrutalSharkStartAttackDoveTrigger",
    "BrutalSharkEnemyMusicExecutor", "BrutalSharkGetIntoPositionForDoveAttackExecutor",
    "EnemyScreenShakeExecutor", "IslandsViewManager", "IslandsGenerator", "MarkerInstaller",
    "AnalyticsForIslandDrop", "GameStarter"};

}  // namespace

class VevizoduInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.SetTurns(kTurns);
    InstallFeatures(scene);
    InstallHelpers(scene);
    InstallUi(scene);
    InstallUx(scene);
    InstallPlayer(scene);
    InstallInventory(scene);
    InstallEffects(scene);
    InstallEnemy(scene);
    InstallIslands(scene);
    scene.Bind<player::GameStarter>().AtStart().InitializeFirst();
  }

  static void InstallFeatures(engine::Container& scene) {
    scene.QueueInjection(BeginGameOnce);
    core::InstallGameSignals(scene);
    ui::InstallUiOfScene(scene);
    ui::InstallHints(scene, ui::WindowType::Interface);
    ui::InstallItemWidgets(scene);
    save::InstallSaveOfScene(scene);
    world::InstallWorldOfScene(scene);
    construction::InstallConstructionOfScene(scene);
    progression::InstallProgressionOfScene(scene);
    items::InstallItemsOfScene(scene);
    stations::InstallStationsOfScene(scene);
    leaderboards::InstallLeaderboardsOfScene(scene);
    shop::InstallShopOfScene(scene);
    windows::InstallWindowsOfScene(scene);
    bundles::InstallBundlesOfScene(scene);
    map::InstallMapOfScene(scene);
    player::InstallPlayerOfScene(scene);
    quests::InstallQuestsOfScene(scene);
    story::InstallStoryOfScene(scene);
    scene.Bind<quests::InteractableSelecter>();
    scene.Bind<core::CraftSaver>();
    enemies::InstallEnemiesOfScene(scene);
    hud::InstallHudOfScene(scene);
    player::InstallPlayerPanels(scene);
    InstallStartupOfScene(scene);
  }

  // What lives by itself, one binding a line; a feature may as well bind its own.

  static void InstallHelpers(engine::Container& scene) {
    scene.Bind<player::HealthRegeneratorManager>();
    scene.Bind<core::GameTimeManager>();
    scene.Bind<core::StepableManager>().AtStart();
    scene.Bind<GameSettings>().AtStart();
    scene.Bind<player::PickableSpawner, core::ILateStepable>();
    scene.Bind<player::FloatingItemsManager, core::IStepable>().AtStart();
    scene.Bind<world::WorldTimeManager, core::IStepable>();
    scene.Bind<player::ItemsForConsume>().AtStart();
  }

  static void InstallUi(engine::Container& scene) {
    scene.Bind<ui::TempBlockWindows>();
    scene.Bind<ui::WindowsOpenSequencer>().AtStart();
    ui::BindWindow<ui::DamageShowView>(scene, "DamageShow", ui::WindowType::Control);
    scene.Bind<ui::DamageShowManager>().AtStart();
  }

  static void InstallUx(engine::Container& scene) {
    scene.Bind<player::LowStatusManager, core::IStepable>();
    scene.Bind<player::DeathController>().AtStart();
    scene.Bind<save::SaveGameManager>();
    scene.Bind<player::MovementController, core::ILateStepable>();
    scene.Bind<player::PlayerStatusManager>();
    scene.Bind<player::ArmorDamage>().AtStart();
    scene.Bind<progression::LevelUpWindowStarter>();
    scene.Bind<progression::ExpirienceManager>().AtStart();
  }

  static void InstallPlayer(engine::Container& scene) {
    // The activities, then who asks them in this order.
    scene.Bind<player::Weapon, player::IActivity>();
    scene.Bind<player::Hook, player::IActivity>();
    scene.Bind<player::Pickup, player::IActivity>();
    scene.Bind<player::Station, player::IActivity>();
    scene.Bind<player::Build, player::IActivity>();
    scene.Bind<player::BuildSpecial, player::IActivity>();
    scene.Bind<player::PickupContainer, player::IActivity>();
    scene.Bind<player::Interaction, player::IActivity>();
    scene.Bind<player::InteractionForBunkerDoor, player::IActivity>();
    scene.Bind<player::ActivityController, core::IStepable>();
    scene.Bind<player::Player3dManager>().AtStart();
    // What floats up as something special, by the kind of each.
    scene.Bind<player::DublonChestExe, player::ISpecialItemExe>();
    scene.Bind<player::DublonChestExeOf<2>, player::ISpecialItemExe>();
    scene.Bind<player::DublonChestExeOf<3>, player::ISpecialItemExe>();
    scene.Bind<player::DublonChestExeOf<4>, player::ISpecialItemExe>();
    scene.Bind<player::DublonChestExeOf<5>, player::ISpecialItemExe>();
    scene.Bind<player::DublonChestSpecial2Exe, player::ISpecialItemExe>();
    scene.Bind<player::SpecialItemsManager>().AtStart();
  }
  static void InstallInventory(engine::Container& scene) {
    scene.Bind<player::ActionWithItemsManager, core::IStepable>();
  }
  static void InstallEffects(engine::Container& scene) { scene.Bind<player::StatusManager>().AtStart(); }
  static void InstallEnemy(engine::Container&) {}
  static void InstallIslands(engine::Container&) {}

  /// Sea and sky, with everything that the scene's services give them.
  void OnCreated() override {
    engine::Object* const location =
        ResourceManager::GetPrefab(ResourceFolders::Environment, "GameSceneLocation");
    if (location) engine::Make(engine::Scenes::Services(), *location);
  }
};
COMPONENT(VevizoduInstaller)

}  // namespace game::startup
