#pragma once

#include "game/map/EnergyData.hpp"
#include "game/map/PathFinder.hpp"

namespace game::map {

/// What a journey would take.
struct PathInfo {
  int PathSecond = 0, SpeedUpSecond = 0;
  int EnergyForSpeedUp = 0;
};

class PathInformer {
 public:
  PathInfo GetInfo(PathOwner owner, const core::MapPoint& start, const core::MapPoint& finish);

 private:
  PathFinder& _pathFinder = engine::Bound();
  const EnergyData& _energyData = engine::Bound();
};

}  // namespace game::map
