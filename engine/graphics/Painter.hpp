// Flat drawing for the interface and for texts in the world: batches of textured quads.
#pragma once

#include <glm/mat4x4.hpp>

#include "engine/graphics/Covered.hpp"
#include "engine/graphics/Picture.hpp"

namespace engine {

class Painter {
 public:
  /// `view` takes the units of the following calls to the screen's -1 to 1. With `behindThings`, what the
  /// scene has drawn nearer to the camera hides the quads.
  static void Begin(const glm::mat4& view, bool behindThings = false);
  static void End();
  /// From now on nothing needs to be drawn where these windows lie, as they will cover it. That ends for each
  /// window with its `Reveal`.
  static void Hide(std::vector<Covered> windows);
  /// `window` is drawn now. Does nothing if `Hide` wasn't told of it.
  static void Reveal(const Object& window);
  /// Sets the depths of the scene for `behindThings` if it was drawn into another frame buffer; none if into
  /// this one.
  static void SetDepths(const Texture* depths);

  struct Corner {
    glm::vec2 position, texture;
    Color color;  // above 1 it makes a texture brighter, up to 4 times
  };
  /// Lower left, lower right, upper right, upper left. None as texture draws plain colour.
  static void Quad(const Texture* texture, const glm::mat4& place, const Corner (&corners)[4]);
  /// Nothing is drawn outside, in the units of `Begin`, until Pop. Masks nest.
  static void PushMask(const glm::mat4& place, const glm::vec2& from, const glm::vec2& to);
  static void PopMask();

  static int Batches();  // drawn since the last `Begin`
};

}  // namespace engine
