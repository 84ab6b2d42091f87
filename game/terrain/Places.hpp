// Where enemies, boxes, ore and all the rest may stand on an island.
#pragma once

#include "game/terrain/TerrainMesh.hpp"

namespace game::terrain {

/// A place, and maybe a direction: [x, z] or [x, z, degrees from z toward x].
struct Spot {
  glm::vec2 at{0};
  std::optional<float> turn;

  void Place(engine::Object& thing) const;
};
void ReadValue(engine::JsonReader& reader, Spot& spot);

/// Things of one kind.
struct Stand {
  std::string Use;  // their template
  std::vector<Spot> At;
  FIELDS(Stand, Use, At)

  /// Makes the things, at height 0. Without a turn each faces in a direction of its own.
  std::vector<engine::Object*> Put(engine::Object& island) const;
};

/// A box that is always on the island.
struct Crate {
  std::string Use, Uid;  // its template, and whose loot it holds
  Spot At;
  FIELDS(Crate, Use, Uid, At)
};

struct Places {
  Spot Spawn, View;  // where one goes ashore, and what one looks at then
  std::vector<Spot> Enemies, Trash, Ore;
  std::vector<std::vector<Spot>> Boxes;  // one place of each row is used; saves know a row by its index
  std::vector<Crate> Crates;
  std::vector<Stand> Growing;  // trees and plants that can be gathered

  FIELDS(Places, Spawn, View, Enemies, Trash, Ore, Boxes, Crates, Growing)

  /// Puts all these places and things on the ground, as children of the island.
  void Lay(engine::Object& island, const TerrainMesh& ground) const;
};

}  // namespace game::terrain
