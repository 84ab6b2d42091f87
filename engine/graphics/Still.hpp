// While nobody moves, every picture shows the same triangles of what stands still. Where a program does the
// work of a graphics card, it is spared the others.
#pragma once

#include "engine/graphics/Crowd.hpp"

namespace engine {

class Still {
 public:
  /// Far out in the world places are rounded, so whoever stands still trembles by less than a hair. That is
  /// drawn from the same place.
  void Hold(Surroundings& seen) const;
  /// What a camera has to draw of the blocks. Now and then it looks that up, which spoils the target.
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
  int _pictures = 0;  // that showed it
};

}  // namespace engine
