#include "game/progression/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/SkinsSelector.hpp"

namespace game::progression {

void InstallProgressionOfScene(engine::Container& scene) {
  scene.BindInstance(engine::Asset<ExpData>("ExpData"));
  scene.Bind<SkinsSelectManager, ISkinsSelector>();
}

}  // namespace game::progression
