// For machines without a graphics card: finds the triangles of the batches that can be seen while the camera
// stands still, so that only these are drawn.
#pragma once

#include "engine/graphics/ModelRenderer.hpp"

namespace engine {

class VisibleTriangles {
 public:
  /// Puts the camera back where it was if it has moved by less than a rounding error. Far from the world's
  /// origin positions are rounded so much that it trembles even when it stands still.
  void Hold(ViewUniforms& seen) const;
  /// Tells which triangles of the batches the camera has to draw. Once it has stood still for some frames,
  /// draws into `target` to find out.
  BatchCulling Look(const ViewUniforms& seen, LayerMask layers, const FrameBuffer& target,
                    ModelRenderer& models);

 private:
  struct View {
    glm::mat4 toClip{0};
    glm::vec3 eye{0};
    glm::ivec2 size{0};
    unsigned layers = 0;
    int version = 0;  // of the batches
    bool operator==(const View&) const = default;
  };
  View _view;
  int _pictures = 0;  // frames that have shown this view
};

}  // namespace engine
