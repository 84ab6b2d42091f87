// Water on an island that doesn't offer the way home, such as a lake.
#pragma once

#include "game/world/ExitFromScene.hpp"

namespace game::world {

class SwitcherWaterExitToMap : public engine::Component {
  void OnTriggerEnter(engine::Collider& other) override { Switch(other, false); }
  void OnTriggerLeave(engine::Collider& other) override { Switch(other, true); }
  void Switch(const engine::Collider& other, bool on);

  engine::Ref<ExitFromScene> _exitFromScene;
  FIELDS(SwitcherWaterExitToMap)
};

}  // namespace game::world
