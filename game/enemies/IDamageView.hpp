#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

/// What can be hit.
struct IDamageView {
  virtual ~IDamageView() = default;
  virtual engine::Object* ViewDamage() const = 0;  // the part to aim at, or none
};

}  // namespace game::enemies
