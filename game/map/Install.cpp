#include "game/map/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/PlayerPositionManager.hpp"

namespace game::map {

void InstallMap(engine::Container& run) {
  run.BindInstance(engine::Asset<LocationEventsSetting>("LocationEventsSetting"));
  run.Bind<MapEventsManager>().AtStart();
}

void InstallMapOfScene(engine::Container& scene) { scene.Bind<PlayerPositionManager>(); }

}  // namespace game::map
