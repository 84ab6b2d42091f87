// The sky behind everything: its colours, sun and moon, stars and clouds.
#pragma once

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/ViewUniforms.hpp"

namespace engine {

class Sky {
 public:
  Sky();
  /// Draws the sky wherever nothing else has been drawn, but not below the horizon if there is a sea. `stars`
  /// scales the size of the stars in pixels.
  void Draw(const ViewUniforms& seen, float far, bool hasSea, float stars) const;

 private:
  ShaderProgram _air, _disc, _puffs, _sparks;
  VertexBuffer _sheet, _round, _clouds, _stars;
  std::vector<MeshChunk> _each;  // each cloud in `_clouds`
};

}  // namespace engine
