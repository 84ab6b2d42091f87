// Ambient occlusion: darkens the light under roofs and around things, where less of the sky is seen.
#pragma once

#include "engine/graphics/ModelRenderer.hpp"

namespace engine {

class SkyOcclusion {
 public:
  static constexpr int kSide = 256;  // pixels of the map

  SkyOcclusion();
  /// Maps the heights of everything around the camera. Shaders find the map as `Roofs`, at texture unit 2.
  /// Unless `isDue`, keeps the last map while that still fits.
  void Map(ViewUniforms& seen, LayerMask layers, bool isDue);

 private:
  FullscreenPass _soften;
  ModelRenderer _solid;
  FrameBuffer _depth, _roofs;
  glm::vec4 _above{0};
  LayerMask _layers;
};

}  // namespace engine
