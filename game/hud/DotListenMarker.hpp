#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Component.hpp"
#include "game/hud/IClick.hpp"

namespace game::hud {

/// A dot in the scene that can be tapped.
class DotListenMarker : public engine::Component, public IClick {
 public:
  void Click(bool) override { engine::NotBuilt("marks in the scene"); }
};

}  // namespace game::hud
