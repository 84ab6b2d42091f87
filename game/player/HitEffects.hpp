// Shows a hit: particles fly off, and the body flashes.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/player/Fx.hpp"

namespace game::player {

class HitEffects {
 public:
  void Show(engine::Object& body, const glm::vec3& point);
  /// Lets the particles of this effect fly off at `point`, up and towards the player.
  void Burst(const std::string& effect, const glm::vec3& point);

 private:
  FxSpawner& _fx = engine::Bound();
};

}  // namespace game::player
