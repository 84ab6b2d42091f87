#pragma once

#include "engine/scene/Object.hpp"

namespace game::enemies {

/// What can be hit.
struct IDamageView {
  virtual ~IDamageView() = default;
  virtual engine::Object* ViewDamage() const = 0;  // where; none is nowhere in particular
};

}  // namespace game::enemies
