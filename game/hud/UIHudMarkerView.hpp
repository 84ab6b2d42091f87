// Marks at the edge of the screen for what is out of sight.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::hud {

class UIHudMarkerView {
 public:
  /// The first mark with this in its name.
  void SelectMarker(const std::string& /*name*/, bool /*select*/) {
    engine::NotBuilt("marks on the play screen");
  }
};

}  // namespace game::hud
