#include "game/world/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/world/CloseDropPopup.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/InteractionSignals.hpp"
#include "game/world/LockpickShop.hpp"
#include "game/world/ResOnIslandData.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"
#include "game/world/Sun.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::world {

namespace {

void InstallLoot(engine::Container& scene) {
  scene.BindInstance(engine::Asset<DropContainers>("DropContainers"));
  scene.Bind<DropContainersChange>();
  scene.Bind<DropContainerManager>().AtStart();
  ui::BindWindow<CloseDropPopup, CloseDropPopupManager>(scene, "CloseDropPopup");
  scene.BindInstance(engine::Asset<LockpickPacks>("LockpickPacks"));
  ui::BindWindow<LockpickShopWindowView, LockpickShopWindowManager>(scene, "LockpickShop");
  scene.Bind<DropOnDoveEmptied>();
  scene.Bind<DropContainersOnDoveSaver>();
  scene.Bind<DropContainersOnDoveManager>();
  scene.Bind<DublonChestWindowStarter>();
  ui::BindWindow<DublonChestWindowView, DublonChestWindowManager>(scene, "DublonChestWindow");
}

}  // namespace

void InstallWorldOfScene(engine::Container& scene) {
  InstallLoot(scene);
  scene.BindInstance(engine::Asset<ResOnIslandData>("ResOnIslandData"));
  scene.BindInstance(engine::Asset<WorldTime>("WorldTime"));
  engine::BindFound<Sun>(scene);
  scene.Bind<WorldTimeManager, core::IStepable>();
  scene.Bind<InteractionEnable>();
  scene.Bind<SpawningResOnIslandManager>();
}

}  // namespace game::world
