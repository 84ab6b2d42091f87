// What the crafting window shows when it opens.
#pragma once

#include <string>

namespace game::windows {

struct CraftOpenValue {
  std::string TabSwitch;  // a group of recipes; none stays where it was
  std::string Recipe;     // chosen, together with its group
};

}  // namespace game::windows
