// How large the player's window is, between two starts.
#pragma once

#include <glm/vec2.hpp>

#include "engine/base/Fields.hpp"

namespace engine {

struct WindowPlace {
  static constexpr glm::ivec2 kLeast{480, 320};

  int Width = 0, Height = 0;  // 0: never chosen
  bool Maximized = false, FullScreen = false;
  FIELDS(WindowPlace, Width, Height, Maximized, FullScreen)

  static WindowPlace Kept();
  void Keep() const;
  /// What was never chosen takes most of the screen; nothing is larger than that.
  WindowPlace FittedTo(const glm::ivec2& screen) const;
};

}  // namespace engine
