// A flat grid of free and blocked cells, for boats on the map.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/physics/Physics.hpp"

namespace engine {

class GridGraph {
 public:
  /// Lays cells flat over the box. A cell is blocked where it touches a collider of these layers.
  static GridGraph Scan(const Box& box, float cellSize, LayerMask blocking);

  /// Cell centres from `from` to `to` in steps to all eight sides, never cutting a blocked corner; begins and
  /// ends at the nearest free cells. Empty when there is no route.
  std::vector<glm::vec3> FindPath(const glm::vec3& from, const glm::vec3& to) const;
  bool IsFree(const glm::vec3& point) const;

 private:
  glm::vec3 Center(int cell) const;
  std::optional<int> CellAt(const glm::vec3& point) const;
  std::optional<int> NearestFree(const glm::vec3& point) const;

  Box _box;
  float _cellSize = 1;
  glm::ivec2 _size{0};
  std::vector<char> _blocked;
};

}  // namespace engine
