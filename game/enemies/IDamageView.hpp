#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

/// The body of an enemy, as something to aim at.
struct IDamageView {
  virtual ~IDamageView() = default;
  virtual engine::Object* ViewDamage() const = 0;  // the part to aim at, or none
};

}  // namespace game::enemies
