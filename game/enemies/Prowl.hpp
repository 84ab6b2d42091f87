// Leads an enemy around its prey between two bites, or away from it to charge again.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

class Prowl : public engine::Component {
 public:
  /// Where it goes next. Some bodies go left, the others right.
  glm::vec3 Around(const glm::vec3& prey) const;

 private:
  float _distance = 2;  // metres from the prey
  float _angle = 60;    // degrees around the prey to the next place
  FIELDS(Prowl, _distance, _angle)
};

}  // namespace game::enemies
