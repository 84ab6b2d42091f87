// Draws the interface, on the screen and on panels in the world, as batches of textured quads.
#pragma once

#include <glm/mat4x4.hpp>

#include "engine/graphics/Bitmap.hpp"
#include "engine/graphics/Covered.hpp"

namespace engine {

class Painter {
 public:
  /// `view` maps the units of the following calls to the screen's -1 to 1. With `behindThings`, nearer things
  /// in the scene hide the quads.
  static void Begin(const glm::mat4& view, bool behindThings = false);
  static void End();
  /// From now on nothing needs to be drawn where these windows lie, as they will cover it. Ends for each
  /// window with its `Reveal`, and for all with `End`.
  static void Hide(std::vector<Covered> windows);
  /// `window` is drawn now. Does nothing if `Hide` wasn't told of it.
  static void Reveal(const Object& window);
  /// Sets the depths of the scene for `behindThings` if it was drawn into another frame buffer, else null.
  static void SetDepths(const Texture* depths);

  struct Corner {
    glm::vec2 position, texture;
    Color color;  // above 1 it makes a texture brighter, up to 4 times
  };
  /// The corners are lower left, lower right, upper right, upper left. Without a texture, draws plain colour.
  static void Quad(const Texture* texture, const glm::mat4& place, const Corner (&corners)[4]);
  /// Until `PopMask`, nothing is drawn outside the rectangle from `from` to `to`, which `place` transforms
  /// like a quad. Masks nest.
  static void PushMask(const glm::mat4& place, const glm::vec2& from, const glm::vec2& to);
  static void PopMask();

  static int Batches();  // drawn since the last `Begin`
};

}  // namespace engine
