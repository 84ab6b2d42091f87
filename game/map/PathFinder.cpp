#include "game/map/PathFinder.hpp"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace game::map {
namespace {

bool IsStraight(const engine::GridGraph& water, const glm::vec3& from, const glm::vec3& to) {
  constexpr float kStep = 0.5f;
  const float length = glm::distance(from, to);
  for (float gone = kStep; gone < length; gone += kStep)
    if (!water.IsFree(glm::mix(from, to, gone / length))) return false;
  return true;
}

/// Leaves only the points at which a boat has to turn.
std::vector<glm::vec3> Straighten(const engine::GridGraph& water, const std::vector<glm::vec3>& way) {
  std::vector<glm::vec3> turns{way.front()};
  for (size_t i = 2; i < way.size(); ++i)
    if (!IsStraight(water, turns.back(), way[i])) turns.push_back(way[i - 1]);
  turns.push_back(way.back());
  return turns;
}

}  // namespace

PathCalculator PathFinder::FindPath(const core::MapPoint& start, const core::MapPoint& end) {
  const glm::vec3 from = _map.GetPosition(start, PlacementType::Pier),
                  to = _map.GetPosition(end, PlacementType::Pier);
  std::vector<glm::vec3> way = _map.Water().FindPath(from, to);
  way.insert(way.begin(), from);
  way.push_back(to);
  return PathCalculator(Straighten(_map.Water(), way));
}

}  // namespace game::map
