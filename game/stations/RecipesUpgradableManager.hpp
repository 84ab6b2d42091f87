// The recipes of a workshop.
#pragma once

#include "game/windows/UnbuiltPanel.hpp"

namespace game::stations {

class RecipesUpgradableManager : public windows::UnbuiltPanel<windows::ICrafting> {
 public:
  std::string Uid() const override { return "RecipesUpgradable"; }
  /// Takes over those of the station that was opened; a quest may ask for one of them.
  void SetStation(const std::string&) { engine::NotBuilt("the recipes of workshops"); }
  void SelectRecept(const std::string&) { engine::NotBuilt("the recipes of workshops"); }
};

}  // namespace game::stations
