#include "game/stations/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/stations/BeautifulBuildManager.hpp"
#include "game/stations/BedroomPanel.hpp"
#include "game/stations/BuyMoreWindow.hpp"
#include "game/stations/CatcherManager.hpp"
#include "game/stations/ChestPanel.hpp"
#include "game/stations/ChristmasManager.hpp"
#include "game/stations/CollectorWindow.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/FabricManager.hpp"
#include "game/stations/GrowerDropManager.hpp"
#include "game/stations/ItemLocator.hpp"
#include "game/stations/ManufactureManager.hpp"
#include "game/stations/ProcessesExtendedWindow.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"
#include "game/stations/SequenceStationDataSourceForMarkers.hpp"
#include "game/stations/StationBonfireManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationLookManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/StationUpgradableManager.hpp"
#include "game/stations/StationUpgradeSuccessfully.hpp"
#include "game/stations/StatusStorageManager.hpp"
#include "game/stations/UpgradeForDublons.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::stations {

void InstallStations(engine::Container& run) {
  auto& stations = engine::Asset<Stations>("Stations");
  stations.Inject(engine::Asset<items::Items>("Items"));
  run.BindInstance(stations);
}

namespace {

void InstallPanels(engine::Container& scene) {
  scene.Bind<FreeUpgrade>();
  ui::BindView<UIRecipesUpgradablePanel>(scene, "StationUpgradableRecipes");
  scene.Bind<RecipesUpgradableManager, ui::ICrafting>();
  ui::BindView<UIStationUpgradablePanel>(scene, "StationUpgradable");
  scene.Bind<StationUpgradableManager, ui::ICrafting, core::IStepable>();
  scene.Bind<SequenceStationPanelManager, ui::ICrafting, core::IStepable>();
  ui::BindWindow<UIUpgradeStationPanel, UpgradeStationManager>(scene, "UpgradeStation");
  ui::BindView<UIStatusStoragePanel>(scene, "StatusStorage");
  scene.Bind<StatusStorageManager, ui::IBackpack>();
  ui::BindView<UIChestPanelExtendable>(scene, "ChestExtendable");
  scene.Bind<ChestManagerExtendable, ui::IBackpack>();
  ui::BindView<UICollectorPanel>(scene, "Collector");
  scene.Bind<CollectorWindowManager, ui::IBackpack, core::IStepable>();
  ui::BindView<BedroomPanel>(scene, "Bedroom");
  scene.Bind<BedroomManager, ui::IBackpack>();
  ui::BindView<UIManufacturePanel>(scene, "Manufacture");
  scene.Bind<ManufactureManager, ui::IBackpack, core::IStepable>();
  ui::BindView<UIFabricPanel>(scene, "Fabric");
  scene.Bind<FabricManager, ui::IBackpack, core::IStepable>();
  ui::BindView<UIStationBonfirePanel>(scene, "StationBonfire");
  scene.Bind<StationBonfireManager, ui::IBackpack, core::IStepable>();
  scene.BindInstance(engine::Asset<ChristmasGifts>("ChristmasGifts"));
  ui::BindView<UIChristmasPanel>(scene, "Christmas");
  scene.Bind<ChristmasManager, ui::IBackpack, core::IStepable>();
}

}  // namespace

void InstallStationsOfScene(engine::Container& scene) {
  scene.Bind<StationClose>();
  scene.Bind<RecipeRules>();
  ui::BindView<UICraftRecipesStudiedPanel>(scene, "CraftStudiedRecipes");
  ui::BindView<UICraftStudiedInfoPanel>(scene, "CraftStudiedInfoPanel");
  scene.Bind<CraftRecipesStudiedManager, core::IStepable>();
  scene.Bind<ConverterFromStationUpgradableToSequence>();
  scene.Bind<SequenceStationDataSourceForMarkers, hud::IDataSourceForStationProgress>();
  scene.Bind<StationManager, IStationStarter>();
  scene.Bind<ItemLocator>();
  scene.Bind<StationLookManager>();
  scene.BindInstance(engine::Asset<ProcessesSettings>("ProcessesSettings"));
  scene.Bind<ProcessesExtendedManager>();
  scene.Bind<ProcessesManager>();
  scene.Bind<StationUpgradeSuccessfully>().AtStart();
  scene.Bind<CollectorManager>();
  scene.Bind<CatcherManager>();
  scene.Bind<GrowerDropManager>().AtStart();
  scene.Bind<ProcessesWindowsStarter>();
  ui::BindView<ProcessesExtendedWindowView>(scene, "ProcessesExtendedWindow");
  ui::BindManager<ProcessesExtendedWindowManager, core::IStepable>(scene);
  ui::BindManager<UpgradeForDublonsManager>(scene);
  ui::BindWindow<BuyMoreView, BuyMoreManager>(scene, "BuyMoreView");
  scene.Bind<CraftStudiedInfoManager, ui::ICrafting>();
  ui::BindView<BeautifulBuildView>(scene, "BeautifulBuildView", ui::WindowType::Control);
  scene.Bind<BeautifulBuildManager, hud::IHud>();
  InstallPanels(scene);
}

}  // namespace game::stations
