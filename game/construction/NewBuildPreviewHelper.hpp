#pragma once

#include <map>

#include "game/construction/BuildHelpers.hpp"

namespace game::construction {

/// Hands questions on to the helper of the construction's type, with the size turned as the construction is.
class NewBuildPreviewHelper {
 public:
  void Init(const NewConstructionsValue& construction, PreviewTrigger& trigger);
  glm::vec3 ToGrid(const glm::vec3& hit, const NewConstructionsValue& construction);
  /// Whether the construction could stand at `position`, wherever its preview is now. Types whose angle
  /// depends on their place ignore `angle`.
  bool CheckPlace(const glm::vec3& position, float angle, const NewConstructionsValue& construction);
  engine::Box RoomAt(const glm::vec3& position, float angle, const NewConstructionsValue& construction);
  std::string WhyNot(const NewConstructionsValue& construction);

  NewBuildHelperForWall& GetBuilderForWall() { return _wall; }
  NewBuildHelperForWallDecor& GetBuilderForDecorWall() { return _wallDecor; }
  NewBuildHelperForFloorHalf& GetBuilderForFloorHalf() { return _floorHalf; }
  NewBuildHelperForPillar& GetBuilderForPillar() { return _pillar; }
  const NewBuildHelperForOrdinary& GetBuilderForOrdinary() const { return _ordinary; }

 private:
  INewBuildHelper* Find(NewConstructionTypes type);  // null, and a line in the log, for an unknown type
  glm::vec3 SizeAt(const glm::vec3& position, float angle, const NewConstructionsValue& construction) const;

  NewBuildHelperForFloor _floor;
  NewBuildHelperForPillar _pillar;
  NewBuildHelperForWall _wall;
  NewBuildHelperForOrdinary _ordinary;
  NewBuildHelperInWater _inWater;
  NewBuildHelperForWallDecor _wallDecor;
  NewBuildHelperForFloorHalf _floorHalf;
  NewBuildHelperForBigLadder _bigLadder;
  std::map<NewConstructionTypes, INewBuildHelper*> _helpers{
      {NewConstructionTypes::Floor, &_floor},         {NewConstructionTypes::Pillar, &_pillar},
      {NewConstructionTypes::Wall, &_wall},           {NewConstructionTypes::Ordinary, &_ordinary},
      {NewConstructionTypes::InWater, &_inWater},     {NewConstructionTypes::WallDecor, &_wallDecor},
      {NewConstructionTypes::FloorHalf, &_floorHalf}, {NewConstructionTypes::BigLadder, &_bigLadder}};
};

}  // namespace game::construction
