// Pathfinding over a small map of cells, in steps to the four neighbours of a cell.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace game::enemies {

/// The map. A cell's value is `kBlocked`, 0 if the cell is free, or a number above 0 for a kind of goal.
struct Cells {
  static constexpr int kBlocked = -1;

  bool Has(const glm::ivec2& cell) const {
    return cell.x >= 0 && cell.y >= 0 && cell.x < Size.x && cell.y < Size.y;
  }
  int Index(const glm::ivec2& cell) const { return cell.y * Size.x + cell.x; }

  glm::ivec2 Size{0};
  std::vector<int> Values;
};

/// From the start to the goal, both included; empty when there is no way.
using CellPath = std::vector<glm::ivec2>;

struct AStar {
  /// The shortest way over cells that aren't blocked.
  static CellPath FindPath(const Cells& cells, const glm::ivec2& start, const glm::ivec2& goal);
  /// The length of the straight line, rounded.
  static int GetHeuristicPathLength(const glm::ivec2& from, const glm::ivec2& to);
  static constexpr int GetDistanceBetweenNeighbours() { return 1; }
};

struct Deikstra {
  /// The way over free cells to the nearest cell with the value `goal`.
  static CellPath FindClosest(const Cells& cells, const glm::ivec2& start, int goal);
};

}  // namespace game::enemies
