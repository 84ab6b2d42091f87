// Small bars over whom the player looks at or has just hit.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

class HealthBarManager {
 public:
  void DoDamage(const engine::Object& /*target*/, float /*damage*/) { engine::NotBuilt("health bars"); }
  void Remove(const engine::Object& /*target*/) {}
};

}  // namespace game::player
