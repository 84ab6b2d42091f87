// The water around the dove, cell by cell, and the sides of its floors from where one gets aboard.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/GridSearch.hpp"

namespace game::enemies {

using Pieces = std::vector<construction::NewBuildFullValue>;

struct Berth {
  construction::NewBuildFullValue Floor;
  glm::vec3 Place{0};     // where one holds on to the floor
  glm::vec3 Course{0};    // where to swim next, around the dove
  bool IsWalled = false;  // nobody gets in there
  Pieces Outer;           // what one can strike from there: the walls, or else the floor
};

class Waterside {
 public:
  explicit Waterside(const construction::NewBuildProxyHelper& dove);

  /// Leaves out the sides where nothing may break.
  void KeepWeak(const construction::NewBuildProxyHelper& dove);
  /// Leaves out the sides from where `prey` can't be struck. If that is all of them, the nearest stays.
  void KeepNear(const glm::vec3& prey);

  /// The nearest side without a wall. One where nothing stands in the way is worth a small detour. A side
  /// with a wall only when there is no other.
  std::optional<Berth> FindBerth(const glm::vec3& swimmer) const;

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
  CellPath FindWay(const glm::ivec2& start, Access worst) const;
  Berth Choose(const glm::vec3& swimmer, const CellPath& way, Access worst) const;

  glm::vec3 _origin{0};  // the middle of the first cell
  SharkCells _cells;     // with a ring of water around the dove
  std::vector<Side> _sides;
};

}  // namespace game::enemies
