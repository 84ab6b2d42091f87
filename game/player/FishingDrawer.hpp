#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Component.hpp"

namespace game::player {

/// The float on its line.
class FishingDrawer : public engine::Component {
 public:
  void Drop() { engine::NotBuilt("casting the line"); }
  void Disable() {}
  bool IsFishing() const { return false; }
};

}  // namespace game::player
