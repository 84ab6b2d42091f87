// Counts what the player takes out of a box while it is open.
#pragma once

#include "engine/base/Log.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::windows {

class CheckTakeFromDropContainer {
 public:
  void SaveBeginState(const world::Container&) { engine::NotBuilt("statistics of what is taken from boxes"); }
  void CheckAfterClose(const world::Container&) {}
};

}  // namespace game::windows
