#pragma once

#include "engine/scene/Layers.hpp"

namespace game::player {

/// How far away something can be used, and on which layers it lies.
struct ReachSettings {
  float Distance = 2;
  engine::LayerMask RayCastLayer;
  FIELDS(ReachSettings, Distance, RayCastLayer)
};

/// Marks in the scene lie on a layer of their own.
inline const engine::LayerMask& MarkerMask() {
  static const engine::LayerMask mask{"UI"};
  return mask;
}

}  // namespace game::player
