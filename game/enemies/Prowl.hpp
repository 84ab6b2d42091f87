// Between two bites it doesn't stand there, but goes around its prey, or runs off to charge again.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

class Prowl : public engine::Component {
 public:
  /// Where it goes next. One of two goes left and the other one right.
  glm::vec3 Around(const glm::vec3& prey) const;

 private:
  float _distance = 2;  // metres from the prey
  float _angle = 60;    // degrees that it is ahead of itself
  FIELDS(Prowl, _distance, _angle)
};

}  // namespace game::enemies
