// While the camera stands still, every frame shows the same triangles of the blocks. Without a graphics card
// only those are drawn.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Still {
 public:
  /// Puts the camera back where it was if it has moved by less than a hair. Far out in the world places are
  /// rounded, and it trembles even when it stands still.
  void Hold(Surroundings& seen) const;
  /// Tells which triangles of the blocks the camera has to draw. Now and then it draws into `target` to find
  /// out.
  Part Look(const Surroundings& seen, LayerMask layers, const FrameBuffer& target, Crowd& crowd);

 private:
  struct View {
    glm::mat4 toClip{0};
    glm::vec3 eye{0};
    glm::ivec2 size{0};
    unsigned layers = 0;
    int version = 0;  // of the blocks
    bool operator==(const View&) const = default;
  };
  View _view;
  int _pictures = 0;  // frames that have shown this view
};

}  // namespace engine
