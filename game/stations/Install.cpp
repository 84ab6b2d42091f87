#include "game/stations/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationManager.hpp"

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
  scene.Bind<StationManager>();
  scene.Bind<ProcessesManager>();
  scene.Bind<ProcessesWindowsStarter>();
  scene.Bind<CraftStudiedInfoManager, windows::ICrafting>();
}

}  // namespace game::stations
