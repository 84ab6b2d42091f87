// Pictures of single things, drawn from their models without a screen or a graphics card: from the front
// right and a little above, in soft light from the upper left, on nothing.
#pragma once

#include <array>
#include <vector>

#include "engine/graphics/Picture.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

/// How a thing poses for its picture, where the usual way doesn't show it well.
class Portrait : public Component {
 public:
  glm::vec3 Turn{0};     // as angles of objects; 60 about y shows a tool's side
  bool Upright = false;  // other long things lie from the lower left to the upper right
  float Zoom = 1;

  FIELDS(Portrait, Turn, Upright, Zoom)
};

/// A thing's faces as they are seen: x to the right, y up, z away from us, and -1 to 1 the whole picture.
struct Pose {
  struct Face {
    std::array<glm::vec3, 3> corners;
    glm::vec3 normal;
    Color color;
    bool isLit;
  };
  std::vector<Face> faces;

  static Pose Of(const Object& thing);
};

/// Needs nothing of the scene, so that many can be drawn at once.
Picture Draw(const Pose& pose, int side);

}  // namespace engine
