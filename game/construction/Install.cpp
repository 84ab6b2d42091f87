#include "game/construction/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/construction/BuilderHelper.hpp"
#include "game/construction/ConverterToNewBuild.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/construction/NewBuildReplacer.hpp"
#include "game/construction/PreviewFactory.hpp"
#include "game/construction/Renewal.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::construction {
namespace {

void InstallStrangersDoves(engine::Container& scene) {
  scene.BindInstance(engine::Asset<Constructions>("Constructions"));
  scene.BindInstance(engine::Asset<LiveBgData>("LiveBgData"));
  scene.Bind<ConstructionDestroy>();
  scene.Bind<OnLiveBgDamage>();
  scene.Bind<Coordinates>();
  scene.Bind<Builder>();
  scene.Bind<BuilderPreviewManager>();
  scene.Bind<PreviewFactory>();
  scene.Bind<LiveBgManager>();
}

}  // namespace

void InstallConstructionOfScene(engine::Container& scene) {
  scene.Bind<InitReplace>();
  scene.Bind<ChooseReplace>();
  scene.Bind<ReplaceIt>();
  scene.Bind<RotateBuilding>();
  scene.Bind<RemoveBuilding>();
  scene.Bind<UpgradeBuilding>();
  scene.Bind<HighLight>();
  scene.Bind<ResetReplace>();
  scene.Bind<CraftBuilding>();
  scene.Bind<ReplaceSignals>();
  scene.Bind<ReplaceManager>().AtStart();
  scene.Bind<CancelSharkAttackWhenReplaceOrBuild>().AtStart();

  scene.Bind<SkinTypeSelector>();
  scene.Bind<NewBuildSaver>();
  scene.Bind<NewBuildData>();
  scene.Bind<NewBuild, INewBuild>();
  engine::BindCopy<NewBuildView>(scene, {"Common/NewBuild"});
  scene.Bind<NewBuildPreviewManager, INewBuildPreview>();
  scene.Bind<NewBuildReplacer, INewBuildReplacer>();
  scene.Bind<PreviewTicks>().AtStart();
  scene.Bind<Renewal>();
  scene.Bind<NewBuildPreviewHelper>();
  scene.Bind<HorizontalPlane>();
  scene.Bind<PreviewRayCaster>();
  scene.Bind<FindConstructionPlace>();
  scene.Bind<NewBuildFindConstructionPlace>().AtStart();
  scene.BindInstance(engine::Asset<NewConstructions>("NewConstructions"));
  scene.BindInstance(engine::Asset<NewBuildSettings>("NewBuildSettings"));
  scene.Bind<BuildNow>();
  engine::BindCopy<WoodChop>(scene, {"Common/WoodChop"});

  scene.Bind<ConstructionSourceForDove, IConstructionSource>();
  scene.Bind<ConverterToNewBuild>();
  scene.Bind<ChangeModeBuilder>();
  scene.Bind<LookAtInDove, ILookAt>();
  scene.Bind<NewBuildProxyBuilder>();
  scene.Bind<NewBuildProxyReplacer>();
  scene.Bind<NewBuildProxyHelper>();
  scene.Bind<BuilderHelper>();
  InstallStrangersDoves(scene);
}

}  // namespace game::construction
