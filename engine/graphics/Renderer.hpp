// Draws the scene's cameras. One window and one OpenGL context for the whole process.
#pragma once

#include <functional>

#include "engine/graphics/Picture.hpp"

namespace engine {

class Renderer {
 public:
  /// Smooth edges cost little on a graphics card, but much time where a program does its work.
  enum class Edges { AsTheMachineCan, Smooth };

  /// Draws every running camera in its order, then `interface` over them.
  static void DrawFrame(const std::function<void()>& interface, Edges edges = Edges::AsTheMachineCan);
  /// Whether edges are smoothed at all, as players may prefer rough ones. Outlives scenes.
  static void SetSmooth(bool smooth);
  /// Draws the world at this part of the window's width and height, and enlarges it. Photos, and interfaces
  /// that stand in the world, keep their full size. With `swings` the card no longer smooths edges.
  static void SetWorldPart(float part, bool swings = false);
  /// Draws what one camera sees.
  static void Draw(const class Camera& camera, const class FrameBuffer& target);
  /// What the screen shows now.
  static Picture Screenshot();
  static int DrawnTriangles();  // in the last frame
  /// Prepares faster during the next frames, while the screen is dark, what is otherwise prepared little by
  /// little.
  static void PrepareInTheDark(int pictures);
};

}  // namespace engine
