#include "game/map/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/bundles/Resources.hpp"
#include "game/map/AddEnergy.hpp"
#include "game/map/AnchorRequired.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/map/IslandNeeds.hpp"
#include "game/map/IslandUnlocks.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/map/SwimDove.hpp"
#include "game/map/SwimProhibition.hpp"
#include "game/map/SwimWindows.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::map {
namespace {

void InstallJourneys(engine::Container& scene) {
  scene.Bind<CreatePath>();
  scene.Bind<PathCreated>();
  scene.Bind<UpdatePath>();
  scene.Bind<PathDone>();
  scene.BindInstance(engine::Asset<EnergyData>("EnergyData"));
  scene.Bind<EnergyDistributor>();
  scene.Bind<PathFinder>();
  scene.Bind<PathInformer>();
  scene.Bind<PathController, core::IStepable>();
}

/// Binds the map's sea and islands, which are inactive while the map is closed.
void InstallMapWorld(engine::Container& scene) {
  scene
      .BindMethod<MapIslandGenerator>([](engine::Container&, const engine::Asker&) {
        engine::Object* const world =
            bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Map, "MapGenerator");
        engine::Object& made = engine::CopyAsleep(*world);
        made.SetActive(false);
        return made.Find<MapIslandGenerator>();
      })
      .Then<MapIslandGenerator>(
          [](engine::Container& owner, MapIslandGenerator& made) { engine::Settle(owner, made, nullptr); });
}

void InstallStrangers(engine::Container& scene) {
  scene.BindInstance(engine::Asset<RemoteRaftsData>("RemoteRafts"));
  scene.BindInstance(engine::Asset<MultiBotGenerationData>("MultiBotGeneration"));
  scene.Bind<MultiBotsManager>();
  scene.Bind<MultiBotGenerator>();
  scene.Bind<RemoteDoveFree>();
  scene.Bind<RemoteDoveBuilder, IDoveEdge>();
  scene.Bind<RemoteDoveDropManager>();
  scene.Bind<ExitFromRemoteDoveManager>();
  scene.Bind<RemoteDoveStarter>();
}

void InstallWindows(engine::Container& scene) {
  ui::BindWindow<MapComplexView, MapComplexManager>(scene, "MapComplex");
  ui::BindWindow<SwimIslandView, SwimIslandManager>(scene, "SwimIsland");
  ui::BindWindow<SwimDoveView, SwimDoveManager>(scene, "SwimDove");
  ui::BindWindow<MapWindowBaseView, SwimHomeDoveManager>(scene, "SwimHomeDove");
  ui::BindWindow<SwimProhibitionWindowView, SwimProhibitionWindowManager>(scene, "SwimProhibition");
  ui::BindWindow<AddEnergyView, AddEnergyManager>(scene, "AddEnergy");
  ui::BindWindow<BackToMapPopupView, BackToDovePopupManager, BackToMapPopupManager>(scene, "BackToMapPopup");
  ui::BindWindow<NeedWaterFoodWindow, NeedWaterFoodWindowManager>(scene, "NeedWaterFood");
  ui::BindWindow<NoBoatWindow, NoBoatWindowManager>(scene, "NoBoat");
  ui::BindWindow<IslandConditionsView, RequestManager>(scene, "IslandConditions");
  ui::BindWindow<IslandConditionsViewNew, RequestManagerNew>(scene, "IslandConditionsNew");
}

}  // namespace

void InstallMap(engine::Container& run) {
  run.BindInstance(engine::Asset<LocationEventsSetting>("LocationEventsSetting"));
  run.Bind<MapEventsManager>().AtStart();
}

void InstallMapOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<IslandsSystem>("IslandsSystem"));
  scene.BindInstance(engine::Asset<AnchorRequired>("AnchorRequired"));
  InstallJourneys(scene);
  InstallMapWorld(scene);
  InstallStrangers(scene);
  InstallWindows(scene);
  scene.Bind<StartPlace>();
  scene.Bind<PlayerPositionManager>();
  scene.Bind<AvailablePlacesManager>();
  scene.Bind<JourneyManager>();
  scene.Bind<PlaceStarter>().AtStart();
  scene.Bind<MapPointToString>();
  scene.Bind<IslandUnlocks>();
  scene.Bind<MapSwimWindows>();
  scene.Bind<MapPanelManager>();
  scene.Bind<MapStatusPanelManager>();
}

}  // namespace game::map
