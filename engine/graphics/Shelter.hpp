// How much of the sky each place sees: things stand in a soft shade of their own, and it is darker under a
// roof.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Shelter {
 public:
  static constexpr int kSide = 256;  // of the map

  Shelter();
  /// Maps the heights of everything around the camera. Shaders find the map as `Roofs`, at texture unit 2.
  /// Unless `isDue`, keeps the last map as long as that fits.
  void Map(Surroundings& seen, LayerMask layers, bool isDue);

 private:
  Filter _soften;
  Crowd _solid;
  FrameBuffer _depth, _roofs;
  glm::vec4 _above{0};
  LayerMask _layers;
};

}  // namespace engine
