#include "game/hud/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/hud/AlertSignals.hpp"

namespace game::hud {

void InstallHudOfScene(engine::Container& scene) {
  scene.Bind<AlertsShow>();
  scene.Bind<AlertsHide>();
}

}  // namespace game::hud
