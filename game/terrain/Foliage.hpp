// Tufts, flowers, shells and pebbles, strewn by a few rules. They are only looked at, so many are one mesh.
#pragma once

#include "game/terrain/TerrainMesh.hpp"

namespace game::terrain {

struct Plant {
  std::string Look;  // the template whose models are strewn
  Soil On = Soil::Grass;
  float Every = 4;             // square metres for each
  glm::vec2 Size{0.8f, 1.2f};  // least and most
  float Clumps = 0.5f;         // 0 is evenly spread, 1 in groups with bare ground between them
  FIELDS(Plant, Look, On, Every, Size, Clumps)
};

/// One mesh for each square. No plant stands in `taken`, and no leaf reaches far into `clear`.
std::vector<engine::MeshRef> ScatterFoliage(const std::vector<Plant>& plants, const TerrainMesh& ground,
                                            const std::vector<Floor>& taken, const std::vector<Floor>& clear,
                                            bool castShadows);

}  // namespace game::terrain
