// The water around the dove, cell by cell, and the sides of its floors where enemies can get aboard.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/GridSearch.hpp"

namespace game::enemies {

using Pieces = std::vector<construction::NewBuildFullValue>;

struct BoardingPlace {
  construction::NewBuildFullValue Floor;
  glm::vec3 Place{0};     // where an enemy holds on to the floor
  glm::vec3 Course{0};    // where to swim next, around the dove
  bool IsWalled = false;  // a wall keeps enemies out
  Pieces Outer;           // what an enemy can strike from `Place`: the walls, or else the floor
};

class BoardingMap {
 public:
  explicit BoardingMap(const construction::NewBuildProxyHelper& dove);

  /// Leaves out the sides where no piece can be broken.
  void KeepWeak(const construction::NewBuildProxyHelper& dove);
  /// Leaves out the walled sides, and the sides too far from `prey` to strike it, except the nearest side
  /// without a wall. Does nothing when all sides are walled.
  void KeepNear(const glm::vec3& prey);

  /// The nearest side without a wall, else the nearest side with a wall, or none. A floor on which nothing
  /// stands is worth a small detour.
  std::optional<BoardingPlace> FindPlace(const glm::vec3& swimmer) const;

 private:
  enum class Access { Free, Taken, Walled };
  struct Side {
    construction::NewBuildFullValue Floor;
    glm::ivec2 Way;  // from the floor to the water
    Access Kind;
    Pieces Outer;
  };

  void AddSides(const construction::NewBuildProxyHelper& dove, const Pieces& floors);
  glm::ivec2 CellOf(const glm::vec3& place) const;
  glm::vec3 MiddleOf(const glm::ivec2& cell) const;
  bool IsFloor(const glm::ivec2& cell) const;
  bool IsOpen(const glm::vec3& from, const glm::vec3& to) const;
  glm::ivec2 FindStart(const glm::vec3& swimmer) const;
  CellPath FindPath(const glm::ivec2& start, Access worst) const;
  BoardingPlace Choose(const glm::vec3& swimmer, const CellPath& path, Access worst) const;

  glm::vec3 _origin{0};  // the middle of the first cell
  Cells _cells;          // with a ring of water around the dove
  std::vector<Side> _sides;
};

}  // namespace game::enemies
