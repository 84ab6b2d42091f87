// For whoever lays out the map: draws how boats would sail between its places.
#pragma once

#include "game/map/PathFinder.hpp"

namespace game::map {

class PathMaker : public engine::Component {
 public:
  void Inject(PathFinder& pathFinder, const IslandsSystem& islandsSystem);

  std::vector<glm::vec3> GetPath(const core::MapPoint& start, const core::MapPoint& end) const;
  void AddPath(const core::MapPoint& start, const core::MapPoint& end);
  // In the place of all that was drawn.
  void StartToEnd(const core::MapPoint& start, const core::MapPoint& end);
  void StartToAll(const core::MapPoint& start);
  void AllToAll();
  void ClearAll();

 private:
  /// To all that come later in the table.
  void AddRange(size_t first);

  engine::Ref<PathView> _pathPrefab;
  FIELDS(PathMaker, _pathPrefab)

  PathFinder* _pathFinder = nullptr;
  std::vector<core::MapPoint> _points;  // islands and the anchors of the home dove
  std::vector<engine::Ref<engine::Object>> _createdPaths;
};

}  // namespace game::map
