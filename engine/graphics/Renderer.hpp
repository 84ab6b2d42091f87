// Draws the scene's cameras. One window and one OpenGL context for the whole process.
#pragma once

#include <functional>

#include "engine/graphics/Picture.hpp"

namespace engine {

class Renderer {
 public:
  /// Draws every running camera in its order, then `interface` over them.
  static void DrawFrame(const std::function<void()>& interface);
  /// Draws what one camera sees, into a frame buffer or onto the screen.
  static void Draw(const class Camera& camera, const class FrameBuffer* target);
  /// What the screen shows now.
  static Picture Screenshot();
  static int DrawnTriangles();  // in the last frame
};

}  // namespace engine
