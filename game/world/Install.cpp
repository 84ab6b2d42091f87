#include "game/world/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/world/CloseDropPopup.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainers.hpp"
#include "game/world/DropContainersOnDove.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/IslandCheckConditions.hpp"
#include "game/world/IslandsGenerator.hpp"
#include "game/world/IslandsViewManager.hpp"
#include "game/world/LockpickShop.hpp"
#include "game/world/LongUnlockDonePopup.hpp"
#include "game/world/LongUnlockManager.hpp"
#include "game/world/ResOnIslandData.hpp"
#include "game/world/ResourcesManager.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"
#include "game/world/Sun.hpp"
#include "game/world/TradePanels.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::world {
namespace {

void InstallIslands(engine::Container& scene) {
  scene.BindInstance(engine::Asset<Islands>("Islands"));
  scene.BindInstance(engine::Asset<EnemiesOnIslands>("EnemiesOnIslands"));
  scene.BindInstance(engine::Asset<IslandDropData>("IslandDropData"));
  scene.BindInstance(engine::Asset<Trashes>("Trashes"));
  scene.Bind<IslandsViewManager>();
  scene.Bind<IslandsGenerator>();
  scene.Bind<IslandsFabric>();
  scene.Bind<IslandCheckConditions>();
  scene.Bind<SpawingObjectsManagerForIsland>();
  scene.Bind<SpawningDropManagerForIsland>();
  scene.Bind<UsefulDropManager>();
  scene.Bind<AnalyticsForIslandDrop>();
  scene.Bind<GatherIt>();
  scene.Bind<PickaxeHit>();
  scene.Bind<SpawningResOnIslandManager>();
  scene.Bind<DestroyTimeStorage>();
  scene.Bind<PlaceRefilled>();
  scene.Bind<ContainersSaver>();
}

void InstallInteractionObjects(engine::Container& scene) {
  scene.Bind<InteractionSignal>();
  scene.Bind<InteractionEnable>();
  scene.BindInstance(engine::Asset<InteractionObjectsModel>("InteractionObjects"));
  scene.BindInstance(engine::Asset<LongUnlockData>("LongUnlockData"));
  engine::BindCopy<Opening>(scene, {"Environment/Opening"});
  scene.Bind<InteractionManager>().AtStart();
  ui::BindView<UIWantedPanel>(scene, "WantedPanel");
  scene.Bind<SomebodyGiveYouItemManager, ui::IBackpack>();
  scene.Bind<UnknownContainerManager, ui::IBackpack>();
  scene.Bind<InteractionWithItemsManager, ui::IBackpack>();
  scene.Bind<LongUnlockManager, ui::IBackpack>();
  ui::BindWindow<LongUnlockDonePopupWindow, LongUnlockDonePopupManager>(scene, "LongUnlockDonePopup");
}

void InstallLoot(engine::Container& scene) {
  scene.BindInstance(engine::Asset<DropContainers>("DropContainers"));
  scene.Bind<DropContainersChange>();
  scene.Bind<RemoveDropContainer>();
  scene.Bind<DropContainerManager>().AtStart();
  ui::BindWindow<CloseDropPopup, CloseDropPopupManager>(scene, "CloseDropPopup");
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
  InstallIslands(scene);
  InstallInteractionObjects(scene);
  scene.BindInstance(engine::Asset<ResOnIslandData>("ResOnIslandData"));
  scene.BindInstance(engine::Asset<ResourcesDataBase>("ResourcesDataBase"));
  scene.Bind<ResourcesManager, core::IStepable>();
  scene.BindInstance(engine::Asset<WorldTime>("WorldTime"));
  engine::BindFound<Sun>(scene);
  scene.Bind<WorldTimeManager, core::IStepable>();
}

}  // namespace game::world
