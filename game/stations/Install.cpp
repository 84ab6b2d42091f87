#include "game/stations/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/stations/CatcherManager.hpp"
#include "game/stations/CollectorManager.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/ProcessesExtendedWindow.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::stations {

void InstallStations(engine::Container& run) {
  auto& stations = engine::Asset<Stations>("Stations");
  stations.Inject(engine::Asset<items::Items>("Items"));
  run.BindInstance(stations);
}

void InstallStationsOfScene(engine::Container& scene) {
  scene.Bind<StationClose>();
  scene.Bind<CraftRecipesStudiedManager>();
  scene.Bind<RecipesUpgradableManager>();
  scene.Bind<StationManager, IStationStarter>();
  scene.BindInstance(engine::Asset<ProcessesSettings>("ProcessesSettings"));
  scene.Bind<ProcessesExtendedManager>();
  scene.Bind<ProcessesManager>();
  scene.Bind<CollectorManager>();
  scene.Bind<CatcherManager>();
  scene.Bind<ProcessesWindowsStarter>();
  ui::BindWindow<ProcessesExtendedWindowView, ProcessesExtendedWindowManager>(scene,
                                                                              "ProcessesExtendedWindow");
  scene.Bind<CraftStudiedInfoManager, windows::ICrafting>();
}

}  // namespace game::stations
