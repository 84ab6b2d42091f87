#pragma once

#include "game/map/IslandsSystem.hpp"
#include "game/map/MultiBots.hpp"
#include "game/ui/Localization.hpp"

namespace game::map {

/// The name of a place, in the player's language.
class MapPointToString {
 public:
  std::string ToString(const core::MapPoint& point) const;

 private:
  const IslandsSystem& _islandsSystem = engine::Bound();
  MultiBotGenerator& _multiBotGenerator = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::map
