// The sky behind everything: its colours, sun and moon, stars and clouds.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

class Sky {
 public:
  Sky();
  /// Fills what nothing has been drawn over.
  void Draw() const;

 private:
  Program _air;
  Vertices _corners;
};

}  // namespace engine
