// What stands behind other things that stand still needn't be drawn. The card is asked about it in one
// picture and has answered before the next.
#pragma once

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Hidden {
 public:
  Hidden();
  /// Marks the blocks, and the larger models in them, that aren't seen from here.
  void Mark(const glm::vec3& eye);
  /// Something else than the world hid them, and may not any more.
  void Forget();
  /// Asks about them anew, when nothing else is in the picture yet.
  void Ask(const Surroundings& seen);

 private:
  glm::vec3 _eye{0};
  float _moved = 0;  // by how much since the picture before
  int _picture = 0;
  glm::vec3 _place{0};
  int _version = 0;
  int _view = 0;  // another number whenever the eye is at another place, or something was built
  MeshRef _cube;
  Vertices _places{Vertices::Field::Vec4, Vertices::Field::Vec4, Vertices::Field::Vec4,
                   Vertices::Field::Vec4};
};

}  // namespace engine
