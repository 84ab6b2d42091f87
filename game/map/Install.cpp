#include "game/map/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/MapWindows.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::map {

void InstallMap(engine::Container& run) {
  run.BindInstance(engine::Asset<LocationEventsSetting>("LocationEventsSetting"));
  run.Bind<MapEventsManager>().AtStart();
}

void InstallMapOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<IslandsSystem>("IslandsSystem"));
  scene.Bind<PathDistance>();
  scene.Bind<CreatePath>();
  scene.Bind<PathCreated>();
  scene.Bind<UpdatePath>();
  scene.Bind<PathDone>();
  scene.Bind<NoPath>();
  scene.Bind<PathwaySignals>();
  scene.Bind<StartPlace>();
  scene.Bind<PlayerPositionManager>();
  scene.Bind<AvailablePlacesManager>();
  scene.Bind<JourneyManager>();
  scene.Bind<PlaceStarter>().AtStart();
  scene.Bind<RemoteDoveFree>();
  scene.Bind<ExitFromRemoteDoveManager>();
  ui::BindManager<BackToMapPopupManager>(scene);
}

}  // namespace game::map
