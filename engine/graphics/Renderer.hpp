// Draws what the scene's cameras see. One window and one OpenGL context for the whole process.
#pragma once

#include <functional>

#include "engine/graphics/Bitmap.hpp"

namespace engine {

class Renderer {
 public:
  /// Always is for photos: they are multisampled even without a graphics card, where that takes long.
  enum class Multisampling { IfFast, Always };

  /// Draws every running camera in its order, then `interface` over them.
  static void DrawFrame(const std::function<void()>& interface,
                        Multisampling multisampling = Multisampling::IfFast);
  /// Whether edges are smoothed at all, as players may prefer rough ones. Stays set when the scene changes.
  static void SetAntialiasing(bool on);
  /// Draws the world at this part of the window's width and height, and enlarges it. Photos, and interfaces
  /// that stand in the world, keep their full size. With `swings`, only photos are multisampled, as
  /// `DynamicResolution::Swings` explains.
  static void SetRenderScale(float part, bool swings = false);
  /// Draws what one camera sees.
  static void Draw(const class Camera& camera, const class FrameBuffer& target);
  /// What the screen shows now.
  static Bitmap Screenshot();
  static int DrawnTriangles();  // in the last frame
  /// Joins more of the models that stand still in each of the next `frames`. For a dark screen.
  static void HurryBatching(int frames);
};

}  // namespace engine
