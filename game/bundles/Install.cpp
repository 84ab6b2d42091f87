#include "game/bundles/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/bundles/OpenMap.hpp"

namespace game::bundles {

void InstallBundlesOfScene(engine::Container& scene) { scene.Bind<OpenMap>(); }

}  // namespace game::bundles
