// How much of the sky each place sees: things stand in a soft shade of their own, and it is darker under a
// roof.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Shelter {
 public:
  Shelter();
  /// Looks down on everything around the camera. Shaders find it as `Roofs`, at place 2.
  void Map(const Surroundings& seen, LayerMask layers);

 private:
  Filter _soften;
  Crowd _solid;
  FrameBuffer _depth, _roofs;
};

}  // namespace engine
