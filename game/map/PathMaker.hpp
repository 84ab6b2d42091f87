// Draws how boats would sail between the places of the map, to lay it out. The game doesn't show it.
#pragma once

#include "game/map/PathFinder.hpp"

namespace game::map {

class PathMaker : public engine::Component {
 public:
  void Inject(PathFinder& pathFinder, const IslandsSystem& islandsSystem);

  std::vector<glm::vec3> GetPath(const core::MapPoint& start, const core::MapPoint& end) const;
  void AddPath(const core::MapPoint& start, const core::MapPoint& end);
  // The next functions first remove what was drawn.
  void StartToEnd(const core::MapPoint& start, const core::MapPoint& end);
  void StartToAll(const core::MapPoint& start);
  void AllToAll();
  void ClearAll();

 private:
  /// Draws the paths from this point to all later ones in `_points`.
  void AddRange(size_t first);

  engine::Ref<PathView> _pathPrefab;
  FIELDS(PathMaker, _pathPrefab)

  PathFinder* _pathFinder = nullptr;
  std::vector<core::MapPoint> _points;  // islands and the anchors of the home dove
  std::vector<engine::Ref<engine::Object>> _createdPaths;
};

}  // namespace game::map
