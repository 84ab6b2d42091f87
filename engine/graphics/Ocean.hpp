// The moving water: a net of triangles that grow with their distance, laid around the camera.
#pragma once

#include "engine/graphics/Crowd.hpp"
#include "engine/graphics/Frustum.hpp"

namespace engine {

class Water;

class Ocean {
 public:
  Ocean();
  /// Maps where the water is shallow and what it laps at. Unless `isDue`, keeps the last map as long as that
  /// fits.
  void MapShores(const Surroundings& seen, LayerMask layers, bool isDue);
  void Draw(const Water& water, const Surroundings& seen);

  /// The height of the waves over the calm surface.
  static float Wave(const Water& water, const glm::vec2& at);

 private:
  void LayNet(const glm::ivec2& middle);

  Program _open, _shaded, _lapping, _both;  // for open sea, in shadows, around things, and for both of these
  Filter _soften;
  Vertices _net;
  std::vector<Piece> _pieces, _cells;  // of the net: large ones, and their cells in the same order
  Crowd _solid;
  FrameBuffer _depth, _shores;
  glm::ivec2 _middle{INT32_MAX};
  glm::vec3 _map{0};  // the middle and the level of the shores
  LayerMask _layers;
};

}  // namespace engine
