#include "game/world/SwitcherWaterExitToMap.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::world {

COMPONENT(SwitcherWaterExitToMap)

void SwitcherWaterExitToMap::Switch(const engine::Collider& other, bool on) {
  if (other.Owner().Tag() != "Player") return;
  if (!_exitFromScene) _exitFromScene = engine::World::Find<ExitFromScene>();
  if (_exitFromScene) _exitFromScene->SetEnable(on);
}

}  // namespace game::world
