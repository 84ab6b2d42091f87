#include "game/stations/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/stations/StationManager.hpp"

namespace game::stations {

void InstallStationsOfScene(engine::Container& scene) { scene.Bind<StationManager>(); }

}  // namespace game::stations
