// The services of the game scene. Each feature binds its own; the order in which they work stands here.

#include "engine/base/Log.hpp"
#include "engine/container/Container.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "game/analytics/Install.hpp"
#include "game/bundles/Install.hpp"
#include "game/bundles/Resources.hpp"
#include "game/construction/Install.hpp"
#include "game/core/Install.hpp"
#include "game/enemies/Install.hpp"
#include "game/hud/Install.hpp"
#include "game/items/Install.hpp"
#include "game/leaderboards/Install.hpp"
#include "game/map/Install.hpp"
#include "game/player/Install.hpp"
#include "game/progression/Install.hpp"
#include "game/quests/Install.hpp"
#include "game/save/Install.hpp"
#include "game/shop/Install.hpp"
#include "game/startup/Install.hpp"
#include "game/startup/StoredGame.hpp"
#include "game/stations/Install.hpp"
#include "game/store/Install.hpp"
#include "game/story/Install.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/Install.hpp"
#include "game/world/Install.hpp"

namespace game::startup {
namespace {

/// Services are made, initialized, ticked, stepped and listed in this order, and all others after them. Each
/// group says why it stands where it does. A new service belongs to the group whose reason fits.
const std::vector<std::string> kExecutionOrder = {
    // Settings, skills, time and each step: others ask these while they begin, and work after them in a
    // frame.
    "player::HealthRegeneratorManager",
    "shop::PlayersAsBuyers",
    "enemies::NickGenerator",
    "progression::SkillsUpSaver",
    "core::GameTimeManager",
    "items::AddItemAfterSetNewInterface",
    "store::InterstitialController",
    "core::StepableManager",
    "startup::GameSettings",
    "ui::WindowsOpenSequencer",
    "player::PickableSpawner",
    "player::FloatingItemsManager",
    "world::WorldTimeManager",
    "quests::QuestTextMessage",
    "player::DamageManager",
    "player::ItemsForConsume",
    "store::VideoWatchSaver",
    // Panels of the play screen that lie behind those of the later groups, and what the dove is built with.
    "hud::HudControlsManager",
    "hud::SharkDetectorManager",
    "hud::DamageShowManager",
    "hud::HudBeltManager",
    "hud::HudFishingBobber",
    "shop::ThreeItemsInAppManager",
    "construction::BuilderHelper",
    "construction::ChangeModeBuilder",
    "construction::NewBuildProxyReplacer",
    // Services that change the player's game come before `SaveGameManager`, which saves it in the same frame.
    "hud::HealthManager",
    "player::LowStatusManager",
    "windows::BackpackManager",
    "shop::BankButtonsListener",
    "windows::SandboxAdvStarter",
    "shop::TimeOffersManager",
    "shop::FundedBoxShop",
    "progression::LevelUpWindowStarter",
    "items::InventoryInfoManagerNEW",
    "items::DropContainerManagerOpened",
    "windows::LotteryBoxWindowManager",
    "world::LongUnlockManager",
    "player::ActionWithItemsManager",
    "stations::CraftRecipesStudiedManager",
    "stations::CraftStudiedInfoManager",
    "windows::UnblockSandboxRecipesManager",
    "story::StoryEndWindowStarter",
    "shop::RedMarkEveryDayManager",
    "shop::RedMarkerForModernShopManager",
    "windows::SuperboxManager",
    "quests::QuestsNewManager",
    "quests::NewHudQuestManager",
    "quests::QuestStarter",
    "quests::UltraModernPrizeForSequenceManager",
    "quests::QuestPanelDailyProhibitedManager",
    "stations::CollectorWindowManager",
    "stations::GrowerDropManager",
    "stations::CollectorManager",
    "stations::StationUpgradableManager",
    "stations::StationUpgradeSuccessfully",
    "quests::HudQuestManager",
    "progression::ExpirienceManager",
    "stations::SequenceStationPanelManager",
    "quests::QuestManager",
    "quests::AchievementsManager",
    "quests::EventQuestStarter",
    "quests::RadarAndLevelAnalyticManager",
    "quests::DiaryAndAirplaneTimeOfferStarter",
    "quests::StartSkillLearningQuestManager",
    "items::ItemsAnalyticManager",
    "quests::EnabledButtonsInTutorialManager",
    "player::DeathController",
    "save::SaveGameManager",
    // The body moves before marks and bars are put over things, or they would lag behind.
    "player::MovementController",
    "player::PlayerStatusManager",
    "items::CraftingQueue",
    "hud::ConsoleManager",
    "items::InventoryObserver",
    "hud::HudMarkerManager",
    "hud::StationProgressManager",
    "hud::SceneMarkerSystem",
    "hud::SceneMarkerInteractionHint",
    "hud::WinkFabric",
    "hud::SpriteMarkerFabric",
    "hud::StoryMarkerController",
    "player::HealthBarManager",
    "player::BuildingHealthBarManager",
    "quests::FlashRadarIcon",
    "store::AdvertiseShow",
    "player::Player3dManager",
    "hud::DaysManager",
    "player::ArmorDamage",
    "player::DropFromPlayerManager",
    "hud::DublonCounterManager",
    "hud::ChestCounterManager",
    // What hands can do. Of two activities with the same `Priority`, the first one that fits is chosen.
    "items::AddInventoryOffer",
    "items::CraftCounterManager",
    "player::HelperRaycastForPickRes",
    "player::Weapon",
    "player::Bow",
    "player::Pistol",
    "player::Hook",
    "player::Axe",
    "player::Build",
    "player::BuildSpecial",
    "player::Fishing",
    "player::PickWithItem",
    "player::Pickup",
    "player::Station",
    "player::PickupContainer",
    "player::DestroyLiveBuildings",
    "player::Interaction",
    "player::InteractionUpClose",
    "player::InteractionForBunkerDoor",
    "player::ActivityController",
    // What puts creatures and things on islands begins before the islands are there.
    "player::EffectsManager",
    "player::StatusManager",
    "enemies::EnemyFabric",
    "enemies::EnemySpawingManager",
    "enemies::VehiclesSpawingManager",
    "enemies::BotEquipmentManager",
    "enemies::BrutalSharkStartAttackDoveTrigger",
    "enemies::BrutalSharkEnemyMusicExecutor",
    "enemies::BrutalSharkGetIntoPositionForDoveAttackExecutor",
    "enemies::EnemyScreenShakeExecutor",
    "world::IslandsViewManager",
    "world::IslandsGenerator",
    "startup::MarkerInstaller",
    "world::AnalyticsForIslandDrop",
    "player::GameStarter",
    // The panels in front of the others.
    "stations::BeautifulBuildManager",
    "hud::ReplacePanelManager",
    "hud::AlertsManager",
    "player::EffectViewManager",
};

void LogUnboundNames(engine::Container& scene) {
  for (const std::string& name : kExecutionOrder)
    if (!scene.HasOrder(name)) engine::LogError(name + " is named in kExecutionOrder, but nothing binds it");
}

}  // namespace

void InstallGame(engine::Container& scene) {
  scene.SetExecutionOrder(kExecutionOrder);
  scene.QueueInjection(LogUnboundNames);
  core::InstallCoreOfScene(scene);
  ui::InstallUiOfScene(scene);
  ui::InstallUiOfPlay(scene);
  save::InstallSaveOfScene(scene);
  world::InstallWorldOfScene(scene);
  construction::InstallConstructionOfScene(scene);
  progression::InstallProgressionOfScene(scene);
  items::InstallItemsOfScene(scene);
  stations::InstallStationsOfScene(scene);
  leaderboards::InstallLeaderboardsOfScene(scene);
  store::InstallStoreOfScene(scene);
  shop::InstallShopOfScene(scene);
  analytics::InstallAnalyticsOfScene(scene);
  windows::InstallWindowsOfScene(scene);
  bundles::InstallBundlesOfScene(scene);
  map::InstallMapOfScene(scene);
  player::InstallPlayerOfScene(scene);
  quests::InstallQuestsOfScene(scene);
  story::InstallStoryOfScene(scene);
  enemies::InstallEnemiesOfScene(scene);
  hud::InstallHudOfScene(scene);
  InstallStartupOfScene(scene);
}

class VevizoduInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.QueueInjection(PrepareStoredGameOnce);
    InstallGame(scene);
  }

  /// Adds sea and sky, which need the scene's services.
  void OnCreated() override {
    engine::Object* const location =
        bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Environment, "GameSceneLocation");
    if (location) engine::Instantiate(engine::Scenes::Services(), *location);
  }
};
COMPONENT(VevizoduInstaller)

}  // namespace game::startup
