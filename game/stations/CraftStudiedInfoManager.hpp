// The card of the recipe that was picked. It does the crafting, too.
#pragma once

#include "game/windows/UnbuiltPanel.hpp"

namespace game::stations {

class CraftStudiedInfoManager : public windows::UnbuiltPanel<windows::ICrafting> {
 public:
  std::string Uid() const override { return "CraftStudiedInfo"; }

  std::string CurrentTab;  // whose recipes are shown
};

}  // namespace game::stations
