// What one sees of a hit: what flies off, and a flash over whom it met.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/player/Fx.hpp"

namespace game::player {

class HitShow {
 public:
  void Show(engine::Object& body, const glm::vec3& point);
  /// What flies off there, towards the eyes.
  void Burst(const std::string& effect, const glm::vec3& point);

 private:
  FxSpawner& _fx = engine::Bound();
};

}  // namespace game::player
