#pragma once

#include "game/core/Ingredient.hpp"
#include "game/items/Containers.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Localization.hpp"

namespace game::stations {

/// What the player has, though not in the pockets. Every list of missing things tells it, and nobody sells
/// it.
class Belongings {
 public:
  /// Where any of these lie: in his hands, or in which chests. "" when they lie nowhere.
  std::string Tell(const std::vector<core::Ingredient>& missing) const;

 private:
  const StationManager& _stations = engine::Bound();
  const items::StackContainer& _belt = engine::Bound("Belt");
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::stations
