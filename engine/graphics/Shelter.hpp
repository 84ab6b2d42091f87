// How much of the sky each place sees: things stand in a soft shade of their own, and it is darker under a
// roof.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Shelter {
 public:
  static constexpr int kSide = 256;  // of the map

  Shelter();
  /// Looks down on everything around the camera. Shaders find it as `Roofs`, at place 2. When it isn't due,
  /// it keeps what it has as long as that fits.
  void Map(Surroundings& seen, LayerMask layers, bool isDue);

 private:
  Filter _soften;
  Crowd _solid;
  FrameBuffer _depth, _roofs;
  glm::vec4 _above{0};
  LayerMask _layers;
};

}  // namespace engine
