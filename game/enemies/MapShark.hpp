// The dove from above, cell by cell, as sharks see it: free water, what is in the way, and what is worth a
// bite.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <map>

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/RecordNames.hpp"
#include "game/enemies/GridSearch.hpp"

namespace game::enemies {

struct BuildingPriority {
  core::ItemName Uid;
  int Priority = 1;        // from 1, which is bitten first, to the number of rows
  int MinSafetyCount = 0;  // sharks leave at least so many of this kind
  FIELDS(BuildingPriority, Uid, Priority, MinSafetyCount)
};

class PriorityForShark {
 public:
  const std::vector<BuildingPriority>& GetAll() const { return _buildings; }

 private:
  std::vector<BuildingPriority> _buildings;
  FIELDS(PriorityForShark, _buildings)
};

class MapShark {
 public:
  using Buildings = std::vector<construction::NewBuildFullValue>;

  MapShark(const std::vector<BuildingPriority>& priorities, construction::NewBuildProxyHelper& builder);

  /// Where sharks bite the building. For a wall or a pillar, that is the cell of the floor below it.
  static glm::vec3 PlaceOf(const construction::NewBuildFullValue& building);

  /// Keeps only the buildings that fit as targets. The others are only in the way from now on.
  void Keep(const std::function<bool(const construction::NewBuildFullValue&)>& isFit);
  /// The buildings on the cell to bite: the nearest cell with the most urgent priority that can be reached.
  /// Empty when none can be reached.
  Buildings FindTarget(const glm::vec3& shark) const;
  /// The map as text, north above, for tests. With `shark` it also shows the shark's path to its target, if
  /// there is a target.
  std::string ToString(const std::optional<glm::vec3>& shark = std::nullopt) const;

 private:
  void Measure(const construction::NewBuildings& buildings);
  void Mark(const construction::NewBuildFullValue& building, int priority, bool canDestroy);
  CellPath FindPath(const glm::vec3& shark) const;

  Cells _cells;           // with a ring of water around the dove
  glm::ivec2 _origin{0};  // the cell of the world where the map begins
  std::map<int, Buildings> _targets;
  const int _lastPriority;
};

}  // namespace game::enemies
