// What fills the screen, and the buttons of the play screen that other code can press.
#pragma once

#include "engine/base/EnumNames.hpp"

namespace game::core {

enum class ScreenState {
  None,  // the world is in view and nothing open
  Backpack,
  Crafting,
  Pause,
  Swimming,
  Station,
  Opening,
  Map
};
NAMES(ScreenState, None, Backpack, Crafting, Pause, Swimming, Station, Opening, Map)

enum class TypeButtons {
  Active,  // the button that became active last
  First,
  Second
};

}  // namespace game::core
