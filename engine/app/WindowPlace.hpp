// The position and size of the player's window, stored between two starts.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/base/Fields.hpp"

namespace engine {

/// The area of a monitor that windows may cover, from the upper left.
struct Monitor {
  glm::ivec2 At{0}, Size{0};

  bool Has(const glm::ivec2& point) const;
};

struct WindowPlace {
  static constexpr glm::ivec2 kLeast{480, 320};
  static constexpr glm::ivec2 kDrawnFor{1080, 720};  // the size that the interface is drawn for

  glm::ivec2 At{-1'000'000};  // upper left corner; on no monitor while never chosen
  int Width = 0, Height = 0;  // 0: never chosen
  bool Maximized = false, FullScreen = false;
  FIELDS(WindowPlace, At, Width, Height, Maximized, FullScreen)

  static WindowPlace Kept();
  void Keep() const;
  /// The position and size for a window that is opened again: on its old monitor, or on the first one when
  /// that has gone. If the size was never chosen, or is too large for the monitor, the window takes most of
  /// the monitor, or all of a small one. It reaches out of its monitor only if that is smaller than `kLeast`.
  WindowPlace FittedTo(const std::vector<Monitor>& monitors) const;
  /// Moves the window into the middle of a monitor, unless the window's middle is on it already.
  void MoveTo(const Monitor& monitor);

 private:
  glm::ivec2 Middle() const { return At + glm::ivec2(Width, Height) / 2; }
};

}  // namespace engine
