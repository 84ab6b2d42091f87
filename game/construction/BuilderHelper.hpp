#pragma once

#include "game/construction/Builder.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"

namespace game::construction {

/// Finds walls around a point, and places where something can be built. Nothing in the game asks it at
/// present.
class BuilderHelper {
 public:
  /// Whether a wall of the player's dove stands on any side of the cell around this point, on its storey.
  bool HasWall(const glm::vec3& look) const;

  /// Turns the player to where this fits best on his own dove, unless he looks for places himself.
  void TryFindBuildPlace(const std::string& uid);

  // Where something of this type could stand on a dove of the older grid, near the player and ahead of him.
  std::optional<glm::vec3> TryBuild(SectionType type) const;
  /// The same only for floors, but as far away as the next free cells are. Prefers a cell beside another
  /// floor.
  std::optional<glm::vec3> TryBuild2(SectionType type) const;
  /// The nearest wall that could carry something.
  std::optional<glm::vec3> FindPlaceForOnWall() const;

  /// The places around `from` that suit this type: cells in so many circles, or the next edges.
  static std::vector<Location> GetChilds(const Location& from, SectionType type, int circles);

 private:
  Location GetStart() const;
  glm::vec3 ToWorld(const Location& place) const;
  bool CanStand(const Location& place, SectionType type) const;
  /// What lies straight ahead first, and of equals the nearest.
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
