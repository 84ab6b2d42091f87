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
  int Priority = 1;        // 1 is bitten first, the number of rows last
  int MinSafetyCount = 0;  // so many of them are left to the dove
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

  /// Where sharks bite the building: a wall at the floor that it stands on.
  static glm::vec3 PlaceOf(const construction::NewBuildFullValue& building);

  /// Keeps only the buildings that fit as targets. The others are only in the way from now on.
  void Keep(const std::function<bool(const construction::NewBuildFullValue&)>& isFit);
  /// All buildings on the cell to bite: of the most urgent that can be reached, the nearest.
  Buildings FindTarget(const glm::vec3& shark) const;
  /// The map in letters, north above, to see what a shark thinks: with its way from here to the target, if it
  /// has one.
  std::string ToString(const std::optional<glm::vec3>& shark = std::nullopt) const;

 private:
  void Measure(const construction::NewBuildings& buildings);
  void Mark(const construction::NewBuildFullValue& building, int priority, bool canDestroy);
  CellPath FindWay(const glm::vec3& shark) const;

  SharkCells _cells;      // with a ring of water around the dove
  glm::ivec2 _origin{0};  // where the first cell lies
  std::map<int, Buildings> _targets;
  const int _lastPriority;
};

}  // namespace game::enemies
