// The moving water: a net of triangles that grow with their distance, laid around whoever looks at it.
#pragma once

#include "engine/graphics/Crowd.hpp"
#include "engine/graphics/Frustum.hpp"

namespace engine {

class Water;

class Ocean {
 public:
  Ocean();
  /// Finds out where the water is shallow and what it laps at, then draws it.
  void Draw(const Water& water, const Surroundings& seen, LayerMask layers,
            const std::function<void()>& useTarget);

  /// The height of the waves over the calm surface.
  static float Wave(const Water& water, const glm::vec2& at, float seconds);

 private:
  void LayNet(const glm::ivec2& middle);
  glm::vec4 MapShores(float level, const Surroundings& seen, LayerMask layers);

  Program _program;
  Filter _soften;
  Vertices _net;
  std::vector<Piece> _pieces;
  Crowd _solid;
  FrameBuffer _depth, _shores;
  glm::ivec2 _middle{INT32_MAX};
};

}  // namespace engine
