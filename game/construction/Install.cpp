#include "game/construction/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/construction/NewBuildProxy.hpp"

namespace game::construction {

void InstallConstructionOfScene(engine::Container& scene) {
  scene.Bind<NewBuildData>();
  scene.BindInstance(engine::Asset<NewConstructions>("NewConstructions"));
  scene.Bind<NewBuildProxyBuilder>();
  scene.Bind<NewBuildProxyHelper>();
}

}  // namespace game::construction
