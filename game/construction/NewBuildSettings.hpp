// The measures of the grid on which the dove is built, and what may be done with each type of construction.
#pragma once

#include "engine/graphics/Material.hpp"
#include "game/construction/NewBuildData.hpp"

namespace game::construction {

struct NewBuildSettings {
  struct ConstructionsAngles {
    NewConstructionTypes Type = NewConstructionTypes::Floor;
    std::vector<float> Angles;
    FIELDS(ConstructionsAngles, Type, Angles)
  };

  float Height = 2, Grid = 1.5f;  // of a storey, and across a cell, in metres
  int HitsForDestroy = 3;
  int MaxDistanceForBuild = 9;
  float ShiftFromCenterForWall = 0.65f;  // from the middle of a floor
  std::string LayerForFloor = "Foundation", LayerForWall = "Wall", LayerForHigh = "HighStructure",
              LayerForStation = "Station", LayerForWater = "Water";
  engine::MaterialRef RightMaterial, WrongMaterial;  // drawn over what is about to be built or moved
  Types FloorGroup, OrdinaryGroup, WallGroup;
  std::vector<ConstructionsAngles> Angles;

  /// The angles in the order in which turning steps through them; empty for what can't be turned.
  std::vector<float> GetAngles(NewConstructionTypes type) const {
    for (const ConstructionsAngles& each : Angles)
      if (each.Type == type) return each.Angles;
    return {};
  }
  bool IsGroundFloor(const glm::vec3& position) const { return position.y < Height * 0.75f; }

  FIELDS(NewBuildSettings, Height, Grid, HitsForDestroy, MaxDistanceForBuild, ShiftFromCenterForWall,
         LayerForFloor, LayerForWall, LayerForHigh, LayerForStation, LayerForWater, RightMaterial,
         WrongMaterial, FloorGroup, OrdinaryGroup, WallGroup, Angles)
};

}  // namespace game::construction
