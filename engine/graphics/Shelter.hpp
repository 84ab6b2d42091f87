// Darkens the light under roofs and around things, where less of the sky is seen.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Shelter {
 public:
  static constexpr int kSide = 256;  // pixels of the map

  Shelter();
  /// Maps the heights of everything around the camera. Shaders find the map as `Roofs`, at texture unit 2.
  /// Unless `isDue`, keeps the last map while that still fits.
  void Map(Surroundings& seen, LayerMask layers, bool isDue);

 private:
  Filter _soften;
  Crowd _solid;
  FrameBuffer _depth, _roofs;
  glm::vec4 _above{0};
  LayerMask _layers;
};

}  // namespace engine
