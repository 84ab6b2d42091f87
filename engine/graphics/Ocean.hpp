// The moving water: a net of triangles that grow with their distance, laid around whoever looks at it.
#pragma once

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Water;

class Ocean {
 public:
  Ocean();
  void Draw(const Water& water, const Surroundings& seen, const Texture& shores);

  /// The height of the waves over the calm surface.
  static float Wave(const Water& water, const glm::vec2& at, float seconds);

 private:
  void LayNet(const glm::ivec2& middle);

  Program _program;
  Vertices _net;
  glm::ivec2 _middle{INT32_MAX};
};

}  // namespace engine
