// The shadow maps of the sun, or of the moon at night.
#pragma once

#include "engine/graphics/ModelRenderer.hpp"

namespace engine {

class Shadows {
 public:
  static constexpr int kSide = 1024;  // pixels, of each of the two maps

  /// Maps how far the light reaches around the camera. Shaders find the map as `Shadows`, at texture unit 1.
  /// Unless `isDue`, keeps the last map while that still fits.
  void Map(ViewUniforms& seen, LayerMask layers, bool isDue);

 private:
  bool Fits(const ViewUniforms& seen, LayerMask layers) const;
  void Draw(ModelRenderer::Casters casters);

  ModelRenderer _casters;
  // The depths of the batches alone. They are drawn again only after they have changed, or the sun or the
  // camera has moved.
  FrameBuffer _static{{2 * kSide, kSide}, FrameBuffer::Kind::Depth};
  FrameBuffer _depth{{2 * kSide, kSide}, FrameBuffer::Kind::Depth};
  glm::mat4 _view{0};
  glm::vec4 _way{0}, _closer{0};
  LayerMask _layers;
  int _version = 0;  // of the batches
};

}  // namespace engine
