// The sky behind everything: its colours, sun and moon, stars and clouds.
#pragma once

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Sky {
 public:
  Sky();
  /// Fills what nothing has been drawn over, down to where the sea begins if there is one. `stars` makes
  /// stars so many times as large in pixels.
  void Draw(const Surroundings& seen, float far, bool hasSea, float stars) const;

 private:
  Program _air, _disc, _puffs, _sparks;
  Vertices _sheet, _round, _clouds, _stars;
  std::vector<Piece> _each;  // each cloud in `_clouds`
};

}  // namespace engine
