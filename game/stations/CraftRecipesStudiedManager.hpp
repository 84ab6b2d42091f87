// The recipes that the player can make by hand.
#pragma once

#include "game/windows/CraftOpenValue.hpp"
#include "game/windows/UnbuiltPanel.hpp"

namespace game::stations {

class CraftRecipesStudiedManager : public windows::UnbuiltPanel<windows::ICrafting> {
 public:
  std::string Uid() const override { return "CraftRecipesStudied"; }
  void FocusOnRecipie(const windows::CraftOpenValue&) { engine::NotBuilt("the list of recipes"); }
};

}  // namespace game::stations
