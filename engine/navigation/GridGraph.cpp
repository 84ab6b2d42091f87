#include "engine/navigation/GridGraph.hpp"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <queue>

namespace engine {

GridGraph GridGraph::Scan(const Box& box, float cellSize, LayerMask blocking) {
  GridGraph graph;
  graph._box = box;
  graph._cellSize = cellSize;
  graph._size = glm::max(glm::ivec2(glm::ceil(glm::vec2(box.half.x, box.half.z) * 2.f / cellSize)), 1);
  graph._blocked.resize(static_cast<size_t>(graph._size.x) * graph._size.y);
  // A hair smaller than the cell, so that things that only border on the cell leave it free.
  const glm::vec3 half(cellSize * 0.499f, box.half.y, cellSize * 0.499f);
  for (int cell = 0; cell < static_cast<int>(graph._blocked.size()); ++cell)
    graph._blocked[cell] = !physics::OverlapBox({graph.Center(cell), half}, blocking).empty();
  return graph;
}

glm::vec3 GridGraph::Center(int cell) const {
  const glm::vec2 at = glm::vec2(cell % _size.x + 0.5f, cell / _size.x + 0.5f) * _cellSize;
  return {_box.Min().x + at.x, _box.center.y, _box.Min().z + at.y};
}

std::optional<int> GridGraph::CellAt(const glm::vec3& point) const {
  const glm::vec2 at = glm::floor(glm::vec2(point.x - _box.Min().x, point.z - _box.Min().z) / _cellSize);
  if (at.x < 0 || at.y < 0 || at.x >= _size.x || at.y >= _size.y) return std::nullopt;
  return static_cast<int>(at.y) * _size.x + static_cast<int>(at.x);
}

bool GridGraph::IsFree(const glm::vec3& point) const {
  const auto cell = CellAt(point);
  return cell && !_blocked[*cell];
}

std::optional<int> GridGraph::NearestFree(const glm::vec3& point) const {
  if (IsFree(point)) return CellAt(point);
  std::optional<int> nearest;
  float least = 0;
  for (int cell = 0; cell < static_cast<int>(_blocked.size()); ++cell) {
    if (_blocked[cell]) continue;
    const glm::vec3 way = Center(cell) - point;
    const float distance = way.x * way.x + way.z * way.z;
    if (nearest && distance >= least) continue;
    nearest = cell;
    least = distance;
  }
  return nearest;
}

std::vector<glm::vec3> GridGraph::FindPath(const glm::vec3& from, const glm::vec3& to) const {
  const auto start = NearestFree(from), end = NearestFree(to);
  if (!start || !end) return {};
  const auto place = [&](int cell) { return glm::ivec2(cell % _size.x, cell / _size.x); };
  const auto estimate = [&](int cell) {
    const glm::ivec2 way = glm::abs(place(cell) - place(*end));
    return std::max(way.x, way.y) + std::min(way.x, way.y) * (std::sqrt(2.f) - 1);
  };

  struct Known {
    float cost = INFINITY;
    int before = -1;
  };
  std::vector<Known> known(_blocked.size());
  using Open = std::pair<float, int>;  // length of the whole route through a cell, and that cell
  std::priority_queue<Open, std::vector<Open>, std::greater<>> open;
  known[*start].cost = 0;
  open.push({estimate(*start), *start});
  while (!open.empty() && open.top().second != *end) {
    const auto [length, cell] = open.top();
    open.pop();
    if (length > known[cell].cost + estimate(cell)) continue;  // a shorter route to the cell was found since
    const glm::ivec2 here = place(cell);
    const auto isFree = [&](int x, int y) {
      const glm::ivec2 at = here + glm::ivec2(x, y);
      return at.x >= 0 && at.y >= 0 && at.x < _size.x && at.y < _size.y && !_blocked[at.y * _size.x + at.x];
    };
    for (int y = -1; y <= 1; ++y) {
      for (int x = -1; x <= 1; ++x) {
        if ((!x && !y) || !isFree(x, y) || !isFree(x, 0) || !isFree(0, y)) continue;
        Known& next = known[cell + y * _size.x + x];
        const float cost = known[cell].cost + (x && y ? std::sqrt(2.f) : 1);
        if (cost >= next.cost) continue;
        next = {cost, cell};
        open.push({cost + estimate(cell + y * _size.x + x), cell + y * _size.x + x});
      }
    }
  }
  if (open.empty()) return {};
  std::vector<glm::vec3> route;
  for (int cell = *end; cell >= 0; cell = known[cell].before) route.push_back(Center(cell));
  std::reverse(route.begin(), route.end());
  return route;
}

}  // namespace engine
