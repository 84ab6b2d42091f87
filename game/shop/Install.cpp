#include "game/shop/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/shop/InappRestoreManager.hpp"

namespace game::shop {

void InstallShopOfScene(engine::Container& scene) { scene.Bind<InappRestoreManager>(); }

}  // namespace game::shop
