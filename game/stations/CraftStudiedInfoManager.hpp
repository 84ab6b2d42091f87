// The card of the recipe that was picked. It does the crafting, too.
#pragma once

#include <string>

namespace game::stations {

class CraftStudiedInfoManager {
 public:
  std::string CurrentTab;  // whose recipes are shown
};

}  // namespace game::stations
