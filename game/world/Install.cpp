#include "game/world/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainers.hpp"
#include "game/world/DropContainersOnDove.hpp"
#include "game/world/InteractionSignals.hpp"
#include "game/world/ResOnIslandData.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"
#include "game/world/Sun.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::world {

void InstallWorldOfScene(engine::Container& scene) {
  scene.Bind<DropContainersChange>();
  scene.Bind<DropContainerManager>().AtStart();
  scene.BindInstance(engine::Asset<DropContainers>("DropContainers"));
  scene.BindInstance(engine::Asset<ResOnIslandData>("ResOnIslandData"));
  scene.BindInstance(engine::Asset<WorldTime>("WorldTime"));
  engine::BindFound<Sun>(scene);
  scene.Bind<WorldTimeManager, core::IStepable>();
  scene.Bind<InteractionEnable>();
  scene.Bind<DropContainersOnDoveManager>();
  scene.Bind<SpawningResOnIslandManager>();
  scene.Bind<DublonChestWindowStarter>();
}

}  // namespace game::world
