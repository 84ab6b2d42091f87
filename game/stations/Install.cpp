#include "game/stations/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/StationManager.hpp"

namespace game::stations {

void InstallStationsOfScene(engine::Container& scene) {
  scene.Bind<StationManager>();
  scene.Bind<CraftStudiedInfoManager, windows::ICrafting>();
}

}  // namespace game::stations
