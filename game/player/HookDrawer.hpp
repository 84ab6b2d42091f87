#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Component.hpp"

namespace game::player {

/// The hook on its rope.
class HookDrawer : public engine::Component {
 public:
  void Drop(const std::string&) { engine::NotBuilt("throwing the hook"); }
  void StopPress() {}
  void Reset() {}
  bool IsFlying() const { return false; }
};

}  // namespace game::player
