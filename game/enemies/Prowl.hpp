// Leads an enemy around its prey between two bites, or away from it to charge again.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

class Prowl : public engine::Component {
 public:
  /// Where the enemy goes next. Some enemies go left, others right.
  glm::vec3 Around(const glm::vec3& prey) const;

 private:
  float _distance = 2;  // metres from the prey
  float _angle = 60;    // degrees around the prey to the next place
  FIELDS(Prowl, _distance, _angle)
};

}  // namespace game::enemies
