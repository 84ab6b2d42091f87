#include "game/map/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/MapWindows.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::map {

void InstallMap(engine::Container& run) {
  run.BindInstance(engine::Asset<LocationEventsSetting>("LocationEventsSetting"));
  run.Bind<MapEventsManager>().AtStart();
}

void InstallMapOfScene(engine::Container& scene) {
  scene.Bind<PlayerPositionManager>();
  scene.Bind<RemoteDoveFree>();
  scene.Bind<ExitFromRemoteDoveManager>();
  ui::BindManager<BackToMapPopupManager>(scene);
}

}  // namespace game::map
