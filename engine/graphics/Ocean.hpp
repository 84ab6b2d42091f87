// The sea: a net of triangles around the camera, which are larger the farther they are away.
#pragma once

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/ModelRenderer.hpp"

namespace engine {

class Water;

class Ocean {
 public:
  Ocean();
  /// Maps where the water is shallow and where it laps at things. Unless `isDue`, keeps the last map while
  /// that still fits.
  void MapShores(const ViewUniforms& seen, LayerMask layers, bool isDue);
  void Draw(const Water& water, const ViewUniforms& seen);

  /// The height of the wave at a point, above the calm surface.
  static float Wave(const Water& water, const glm::vec2& at);

 private:
  void LayNet(const glm::ivec2& middle);

  // For the open sea, in shadows, around things, and in shadows around things.
  ShaderProgram _open, _shaded, _lapping, _both;
  FullscreenPass _soften;
  VertexBuffer _net;
  std::vector<MeshChunk> _chunks, _cells;  // parts of the net, and the cells of these parts in the same order
  ModelRenderer _solid;
  FrameBuffer _depth, _shores;
  glm::ivec2 _middle{INT32_MAX};
  glm::vec3 _map{0};  // the middle of the shores' map, and the water level there
  LayerMask _layers;
};

}  // namespace engine
