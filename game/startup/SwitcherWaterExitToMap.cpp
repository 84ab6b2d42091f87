#include "game/startup/SwitcherWaterExitToMap.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::startup {

COMPONENT(SwitcherWaterExitToMap)

void SwitcherWaterExitToMap::Switch(const engine::Collider& other, bool on) {
  if (other.Owner().Tag() != "Player") return;
  if (!_exitFromScene) _exitFromScene = engine::World::Find<ExitFromScene>();
  if (_exitFromScene) _exitFromScene->SetEnable(on);
}

}  // namespace game::startup
