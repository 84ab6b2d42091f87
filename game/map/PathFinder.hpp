#pragma once

#include "game/map/MapIslandGenerator.hpp"
#include "game/map/PathCalculator.hpp"

namespace game::map {

/// Leads boats around the islands, from one landing place to another.
class PathFinder {
 public:
  PathCalculator FindPath(const core::MapPoint& start, const core::MapPoint& end);

 private:
  MapIslandGenerator& _map = engine::Bound();
};

}  // namespace game::map
