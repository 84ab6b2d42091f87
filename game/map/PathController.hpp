// Journeys over the map. They go on while the game is closed.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/map/EnergyData.hpp"
#include "game/map/EnergyDistributor.hpp"
#include "game/map/PathFinder.hpp"
#include "game/map/PlayerPositionManager.hpp"

namespace game::map {

struct PathData {
  PathOwner Owner = PathOwner::Player;
  core::MapPoint Start, End;
  core::Ticks StartTime = 0, FinishTime = 0;
  core::Ticks SpeedUpTime = 0;  // when the hurry began; 0 without a hurry. Not stored.
  FIELDS(PathData, Owner, Start, End, StartTime, FinishTime)
};

struct PathDataForSave {
  std::vector<PathData> Datas;
  FIELDS(PathDataForSave, Datas)
};

class PathController : public core::IStepable, public engine::IInitializable {
 public:
  PathController();

  void Initialize() override { Load(); }
  bool IsPaused() const override { return false; }
  void Step() override;

  /// Lets a journey hurry from now on. The player pays energy for the time that is left.
  void Change(PathOwner owner);
  /// Null while `owner` doesn't travel.
  const PathData* GetPath(PathOwner owner) const;

 private:
  struct Path : PathData {
    PathCalculator Way;
  };

  void OnCreatePath(PathOwner owner, core::MapPoint start, core::MapPoint end, bool isSpeedUp);
  void OnPathDone(PathOwner owner, core::MapPoint end);
  void Load();
  void Resume(PathData path, core::Ticks now);
  void EndLostJourney();
  void Save();
  void Begin(const PathData& data, PathCalculator way);
  void TellPlace(const Path& path, core::Ticks now);
  float GetProgress(const PathData& path, core::Ticks now) const;

  PathCreated& _pathCreated = engine::Bound();
  UpdatePath& _updatePath = engine::Bound();
  PathDone& _pathDone = engine::Bound();
  PathFinder& _pathFinder = engine::Bound();
  MapIslandGenerator& _map = engine::Bound();
  const EnergyData& _energyData = engine::Bound();
  EnergyDistributor& _energyDistributor = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  core::BaseTimeProvider& _time = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const std::string _saveKey;
  std::vector<Path> _paths;
};

}  // namespace game::map
