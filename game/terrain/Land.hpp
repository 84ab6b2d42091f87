// Builds an island from a few numbers: its ground, its plants, and the places for enemies, boxes and ore. The
// island's children stand on the ground: their height counts from there.
//   {"use": "Land/Island", "Land": {"Relief": {"Shore": [...], "Rings": [...]}, "Places": {...}},
//    "children": [{"name": "Boat", "use": "Wrecks/MooredBoat", "position": [-6, 0, -18]}]}
#pragma once

#include "engine/scene/Template.hpp"
#include "game/terrain/Foliage.hpp"
#include "game/terrain/Places.hpp"

namespace game::terrain {

/// Belongs on a thing of the island, and tells how the thing stands there. Nothing grows below the thing.
class Footing : public engine::Component {
 public:
  enum class Kind {
    Level,  // the ground is flattened
    Slope,  // the thing lies as the ground slopes
    Water,  // the thing's height counts from the sea, not from the ground
  };

  Kind On = Kind::Level;
  glm::vec2 Size{1};  // along x and z
  float Rim = 1.5f;   // metres around the thing in which the land comes to the thing's height
  FIELDS(Footing, On, Size, Rim)

  Floor FloorOn(const Relief& relief) const;
};
NAMES(Footing::Kind, Level, Slope, Water)

class Land : public engine::Component {
 private:
  void OnAuthored() override;
  void KeepOpen(std::vector<Floor>& taken) const;
  void StandOnGround(engine::Object& thing, const TerrainMesh& ground) const;
  void Show(const std::vector<engine::MeshRef>& meshes, const engine::TemplateRef& look);

  terrain::Relief Relief;
  terrain::Paint Paint;
  terrain::Places Places;
  std::vector<Stand> Things;          // children of which the island has several
  std::vector<Plant> Plants, Shrubs;  // shrubs are seen from afar, too
  // The templates for the pieces of the ground and of what grows on it.
  engine::TemplateRef _ground, _plants, _shrubs;
  FIELDS(Land, Relief, Paint, Places, Things, Plants, Shrubs, _ground, _plants, _shrubs)
};

}  // namespace game::terrain
