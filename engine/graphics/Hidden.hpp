// Finds out what is hidden behind things that stand still, so that it needn't be drawn. The card is asked in
// one frame and has answered before the next.
#pragma once

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Hidden {
 public:
  Hidden();
  /// Marks the blocks, and the larger models in them, that aren't seen from `eye`.
  void Mark(const glm::vec3& eye);
  /// Marks everything as visible. For when a window that hid a part of the world has changed.
  void Forget();
  /// Asks the card about them again, when only the blocks have been drawn.
  void Ask(const Surroundings& seen);

 private:
  glm::vec3 _eye{0};
  float _moved = 0;  // metres since the frame before
  int _picture = 0;
  glm::vec3 _place{0};
  int _version = 0;
  int _view = 0;  // another number whenever the eye is at another place, or something was built
  MeshRef _cube;
  Vertices _places{Vertices::Field::Vec4, Vertices::Field::Vec4, Vertices::Field::Vec4,
                   Vertices::Field::Vec4};
};

}  // namespace engine
