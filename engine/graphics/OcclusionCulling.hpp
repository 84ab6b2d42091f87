// Finds out which batches and models are hidden behind things that stand still, so that they needn't be
// drawn. The graphics card is asked in one frame, and mostly answers before the next.
#pragma once

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/ViewUniforms.hpp"

namespace engine {

class OcclusionCulling {
 public:
  OcclusionCulling();
  /// Marks the batches, and the large models in them, that the card found hidden. Those that may have come
  /// into view from `eye` since then count as visible.
  void Mark(const glm::vec3& eye);
  /// Marks everything as visible, for when a window that covered a part of the world has moved or closed.
  void Forget();
  /// Asks the card again what is hidden. To be called when only the batches have been drawn.
  void Ask(const ViewUniforms& seen);

 private:
  glm::vec3 _eye{0};
  float _moved = 0;  // metres since the frame before
  int _picture = 0;
  glm::vec3 _place{0};
  int _version = 0;
  int _view = 0;  // changes whenever the eye has moved or the batches have changed
  MeshRef _cube;
  VertexBuffer _places{VertexBuffer::Field::Vec4, VertexBuffer::Field::Vec4, VertexBuffer::Field::Vec4,
                       VertexBuffer::Field::Vec4};
};

}  // namespace engine
