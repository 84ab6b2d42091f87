// Pictures of single things on a transparent background, drawn from their models without a screen or a
// graphics card: from the front right and a little above, in soft light from the upper left.
#pragma once

#include <array>
#include <vector>

#include "engine/graphics/Bitmap.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

/// How a thing is turned for its picture, where the usual pose doesn't show it well.
class Portrait : public Component {
 public:
  glm::vec3 Turn{0};     // degrees about x, y and z; 60 about y shows a tool's side
  bool Upright = false;  // other long things lie from the lower left to the upper right
  float Zoom = 1;

  FIELDS(Portrait, Turn, Upright, Zoom)
};

/// A thing's faces as the viewer sees them: x to the right, y up, z away, and the picture goes from -1 to 1.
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

/// Draws a picture `side` pixels wide and high. Uses nothing of the scene, so that several threads can draw.
Bitmap Draw(const Pose& pose, int side);

}  // namespace engine
