// The sky behind everything: its colours, sun and moon, stars and clouds.
#pragma once

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Sky {
 public:
  Sky();
  /// Draws the sky wherever nothing else has been drawn, but not below the horizon if there is a sea. `stars`
  /// scales the size of the stars in pixels.
  void Draw(const Surroundings& seen, float far, bool hasSea, float stars) const;

 private:
  Program _air, _disc, _puffs, _sparks;
  Vertices _sheet, _round, _clouds, _stars;
  std::vector<Piece> _each;  // each cloud in `_clouds`
};

}  // namespace engine
