#include "game/shop/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/shop/DublonSignals.hpp"
#include "game/shop/InappRestoreManager.hpp"

namespace game::shop {

void InstallShopOfScene(engine::Container& scene) {
  scene.Bind<Subtract>();
  scene.Bind<Add>();
  scene.Bind<DublonsRefresh>();
  scene.Bind<DublonSignals>();
  scene.Bind<InappRestoreManager>();
}

}  // namespace game::shop
