#include "game/map/PathMaker.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"

namespace game::map {

COMPONENT(PathMaker)

void PathMaker::Inject(PathFinder& pathFinder, const IslandsSystem& islandsSystem) {
  _pathFinder = &pathFinder;
  _points.clear();
  for (const ModelIsland& place : islandsSystem.Points())
    if (place.Point != core::MapPointType::EnemyAnchor) _points.push_back({place.Point, place.Id});
}

std::vector<glm::vec3> PathMaker::GetPath(const core::MapPoint& start, const core::MapPoint& end) const {
  return _pathFinder->FindPath(start, end).Points();
}

void PathMaker::AddPath(const core::MapPoint& start, const core::MapPoint& end) {
  engine::Object& drawn = engine::Copy(_pathPrefab->Owner(), &Owner());
  drawn.Find<PathView>()->Show(GetPath(start, end), false);
  _createdPaths.emplace_back(drawn);
}

void PathMaker::StartToEnd(const core::MapPoint& start, const core::MapPoint& end) {
  ClearAll();
  AddPath(start, end);
}

void PathMaker::StartToAll(const core::MapPoint& start) {
  ClearAll();
  for (const core::MapPoint& end : _points)
    if (end != start) AddPath(start, end);
}

void PathMaker::AllToAll() {
  ClearAll();
  for (size_t first = 0; first < _points.size(); ++first) AddRange(first);
}

void PathMaker::AddRange(size_t first) {
  for (size_t next = first + 1; next < _points.size(); ++next) AddPath(_points[first], _points[next]);
}

void PathMaker::ClearAll() {
  for (const auto& drawn : _createdPaths)
    if (drawn) drawn->Destroy();
  _createdPaths.clear();
}

}  // namespace game::map
