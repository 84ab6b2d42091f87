#pragma once

#include "game/construction/Builder.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"

namespace game::construction {

/// Finds walls around a point, and places where something can be built. Nothing in the game uses this class
/// at present.
class BuilderHelper {
 public:
  /// Whether a wall of the player's dove stands on any side of the cell around this point.
  bool HasWall(const glm::vec3& look) const;

  /// Turns the player's view to where this construction fits best on his own dove, if such turns are switched
  /// on.
  void TryFindBuildPlace(const std::string& uid);

  // Where something of this type could stand on a stranger's dove: near the player, and ahead of him if
  // possible.
  std::optional<glm::vec3> TryBuild(SectionType type) const;
  /// Like `TryBuild`, but only for floors, and in the nearest circle with free cells. Takes the second best
  /// cell when no other floor lies beside the best one.
  std::optional<glm::vec3> TryBuild2(SectionType type) const;
  /// The position of the nearest wall around the player.
  std::optional<glm::vec3> FindPlaceForOnWall() const;

  /// The places around `from` that suit this type: edges for walls and pillars, else cells. `circles` tells
  /// how many rings of cells, unless `from` is on an edge.
  static std::vector<Location> GetChilds(const Location& from, SectionType type, int circles);

 private:
  Location GetStart() const;
  glm::vec3 ToWorld(const Location& place) const;
  bool CanStand(const Location& place, SectionType type) const;
  /// Puts places straight ahead of the player first, and of several in the same direction the nearest.
  void SortByAngle(std::vector<Location>& places) const;

  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
  const Coordinates& _coordinates = engine::Bound();
  const Builder& _builder = engine::Bound();
  NewBuildFindConstructionPlace& _newFindConstructionPlace = engine::Bound();
  PreviewRayCaster& _caster = engine::Bound();
  ILookAt& _lookAt = engine::Bound();
};

}  // namespace game::construction
