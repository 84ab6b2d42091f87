// What the crafting window shows when it opens.
#pragma once

#include <string>

namespace game::windows {

struct CraftOpenValue {
  std::string TabSwitch;  // a group of recipes, or "" for no certain one
  std::string Recipe;     // selected, together with its group
};

}  // namespace game::windows
