// The map on which sharks look for a way to the dove.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::enemies {

struct MapHelper {
  static inline engine::Lasting<float> GridSize{1};  // across a cell, in metres
};

}  // namespace game::enemies
