#pragma once

namespace game::hud {

/// A mark in the scene that answers a tap.
struct IClick {
  virtual ~IClick() = default;
  /// `always`: a hidden mark answers, too.
  virtual void Click(bool always) = 0;
};

}  // namespace game::hud
