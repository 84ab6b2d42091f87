#pragma once

#include "game/construction/BuilderJson.hpp"
#include "game/construction/ReplaceSignals.hpp"

namespace game::construction {

struct NewBuildSettings;

/// Converts between positions and the coordinates of layouts, which are in half cells. A dove's first cell
/// lies at its origin. Floors lie in the middle of cells, where X and Y are odd, and walls and pillars on the
/// edges of cells.
class Coordinates {
 public:
  Coordinates() { engine::Bound<RotateBuilding>().Listen(this, &Coordinates::Rotate); }

  Location ToGrid(const glm::vec3& position) const;
  glm::vec3 ToWorld(const Location& place) const;

  /// Moves a position to the nearest point of a grid with cells of the size `cell`, on the storey at or below
  /// the position.
  static glm::vec3 Snap(const glm::vec3& position, const glm::vec3& cell);
  /// Like `Snap`, for the dove's own cells or for cells `size` times as large.
  glm::vec3 ToPosition(const glm::vec3& position, float size = 1) const;
  glm::vec3 Floor(const glm::vec3& position) const { return ToPosition(position); }
  glm::vec3 Ceil(const glm::vec3& position) const;  // the storey above

  static bool IsPlatform(const Location& place);  // the middle of a cell
  static bool IsWall(const Location& place);      // the middle of an edge
  /// The angle of a construction at `place`, in degrees. Each `Rotate` turns it one step further. Walls stay
  /// along their edge.
  float Orientation(const Location& place) const;
  void Rotate() { ++_index; }

 private:
  glm::vec3 Cell() const;

  const NewBuildSettings& _settings = engine::Bound();
  int _index = 0;
};

}  // namespace game::construction
