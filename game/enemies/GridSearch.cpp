#include "game/enemies/GridSearch.hpp"

#include <algorithm>
#include <functional>
#include <glm/geometric.hpp>
#include <set>

#include "engine/base/Numbers.hpp"

namespace game::enemies {
namespace {

/// Finds the shortest way with A*. Of several cells with the same estimate, the cell seen first comes first.
class Search {
 public:
  Search(const Cells& cells, std::function<int(const glm::ivec2&)> estimate)
      : _cells(cells), _estimate(std::move(estimate)), _known(cells.Values.size(), kNone) {}

  CellPath Run(const glm::ivec2& start, const std::function<bool(const glm::ivec2&)>& isGoal,
               const std::function<bool(const glm::ivec2&)>& leadsOn) {
    Add({.Position = start, .Rest = _estimate(start)});
    while (!_open.empty()) {
      const int node = _open.extract(_open.begin()).value().second;
      const glm::ivec2 place = _nodes[node].Position;
      if (isGoal(place)) return WayTo(node);
      if (!leadsOn(place)) continue;
      for (const glm::ivec2& step : {glm::ivec2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) Reach(place + step, node);
    }
    return {};
  }

 private:
  static constexpr int kNone = -1;

  struct Node {
    glm::ivec2 Position{0};
    int CameFrom = kNone, Length = 0, Rest = 0;  // previous node, steps from the start, least steps to go
  };

  std::pair<int, int> Order(int node) const { return {_nodes[node].Length + _nodes[node].Rest, node}; }

  void Add(const Node& node) {
    if (_cells.Has(node.Position)) _known[_cells.Index(node.Position)] = static_cast<int>(_nodes.size());
    _nodes.push_back(node);
    _open.insert(Order(static_cast<int>(_nodes.size()) - 1));
  }

  void Reach(const glm::ivec2& place, int from) {
    if (!_cells.Has(place) || _cells.Values[_cells.Index(place)] == Cells::kBlocked) return;
    const int length = _nodes[from].Length + AStar::GetDistanceBetweenNeighbours(),
              known = _known[_cells.Index(place)];
    if (known == kNone)
      return Add({.Position = place, .CameFrom = from, .Length = length, .Rest = _estimate(place)});
    if (length >= _nodes[known].Length || !_open.erase(Order(known))) return;
    _nodes[known].CameFrom = from;
    _nodes[known].Length = length;
    _open.insert(Order(known));
  }

  CellPath WayTo(int node) const {
    CellPath way;
    for (; node != kNone; node = _nodes[node].CameFrom) way.push_back(_nodes[node].Position);
    std::ranges::reverse(way);
    return way;
  }

  const Cells& _cells;
  const std::function<int(const glm::ivec2&)> _estimate;
  std::vector<Node> _nodes;
  std::vector<int> _known;  // the node of each cell
  std::set<std::pair<int, int>> _open;
};

}  // namespace

int AStar::GetHeuristicPathLength(const glm::ivec2& from, const glm::ivec2& to) {
  return static_cast<int>(engine::Round(glm::length(glm::vec2(from - to))));
}

CellPath AStar::FindPath(const Cells& cells, const glm::ivec2& start, const glm::ivec2& goal) {
  return Search(cells, [&](const glm::ivec2& from) { return GetHeuristicPathLength(from, goal); })
      .Run(
          start, [&](const glm::ivec2& cell) { return cell == goal; },
          [](const glm::ivec2&) { return true; });
}

CellPath Deikstra::FindClosest(const Cells& cells, const glm::ivec2& start, int goal) {
  if (!cells.Has(start)) return {};
  const auto value = [&](const glm::ivec2& cell) { return cells.Values[cells.Index(cell)]; };
  return Search(cells, [](const glm::ivec2&) { return 0; })
      .Run(
          start, [&](const glm::ivec2& cell) { return value(cell) == goal; },
          [&](const glm::ivec2& cell) { return value(cell) == 0; });
}

}  // namespace game::enemies
