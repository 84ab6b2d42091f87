// The ground of an island as triangles: finer where it bends, each with the colour of what it is made of.
#pragma once

#include <array>
#include <map>
#include <span>

#include "engine/graphics/Model.hpp"
#include "game/terrain/Relief.hpp"

namespace game::terrain {

enum class Soil { Bed, Beach, Grass, Rock, Earth };  // Bed lies under water
NAMES(Soil, Bed, Beach, Grass, Rock, Earth)

/// Ground of another colour, such as a field or a pool of oil.
struct Stain {
  glm::vec2 At{0};
  float Radius = 1;
  engine::Color Color;
  Soil As = Soil::Earth;
  FIELDS(Stain, At, Radius, Color, As)
};

struct Paint {
  engine::Color Sand{0.89f, 0.81f, 0.61f}, Grass{0.5f, 0.65f, 0.33f}, Meadow{0.65f, 0.72f, 0.4f},
      Rock{0.56f, 0.53f, 0.49f}, Earth{0.76f, 0.66f, 0.49f};
  float Beach = 0.95f;  // height at which grass begins
  std::vector<Stain> Stains;
  FIELDS(Paint, Sand, Grass, Meadow, Rock, Earth, Beach, Stains)
};

class TerrainMesh {
 public:
  struct Face {
    std::array<glm::vec3, 3> corners;
    glm::vec3 normal;
    Soil soil;
    engine::Color color;

    glm::vec3 Middle() const { return (corners[0] + corners[1] + corners[2]) / 3.f; }
    float Area() const;
  };

  TerrainMesh(const Relief& relief, const Paint& paint);

  const std::vector<Face>& Faces() const { return _faces; }
  /// The triangle at this place; none beyond the edge of the ground.
  const Face* FaceAt(const glm::vec2& at) const;
  float HeightAt(const glm::vec2& at) const;
  /// One mesh for each square, so that only what is seen needs to be drawn.
  std::vector<engine::MeshRef> Meshes() const;

 private:
  using Cell = std::pair<int, int>;

  void Lay(const Relief& relief, const Paint& paint);

  std::vector<Face> _faces;
  std::map<Cell, std::vector<int>> _cells;  // the indices of the faces that reach into each cell
};

}  // namespace game::terrain
