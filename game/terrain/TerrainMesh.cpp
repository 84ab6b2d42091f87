#include "game/terrain/TerrainMesh.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

#include "engine/base/Random.hpp"
#include "engine/base/Triangulation.hpp"

namespace game::terrain {
namespace {

constexpr float kFine = 2.6f, kDeep = 5.5f;  // metres between vertices on land and under water
constexpr float kEdge = 1.32f;               // where the ground ends, by `Relief::Out`; the shore is at 1
constexpr float kCell = 4, kSquare = 16;     // metres
constexpr float kWalkable = 0.8f;            // the least y of a normal; steeper ground is rock

std::pair<int, int> CellOf(const glm::vec2& at, float size) {
  return {static_cast<int>(std::floor(at.x / size)), static_cast<int>(std::floor(at.y / size))};
}

glm::vec2 Flat(const glm::vec3& point) { return {point.x, point.z}; }

/// Spreads the vertices of the triangles. The most important come first, and the others keep away from them.
class Net {
 public:
  explicit Net(const Relief& relief) : _relief(relief) {}

  const std::vector<glm::vec2>& Spread() {
    for (const Floor& floor : _relief.floors) {
      AddFloor(floor, 0.1f);
      AddFloor(floor, floor.rim);
    }
    for (const Way& way : _relief.Ways) AddWay(way);
    for (const Hill& hill : _relief.Hills)
      for (const float part : {hill.Flat, (1 + hill.Flat) / 2, 1.f})
        AddRing(
            hill.Radius * part, [&](float) { return hill.Radius * part; }, hill.At);
    for (const glm::vec2& ring : _relief.Rings)
      if (ring.x > 0 && ring.x <= 1) AddShoreLine(ring.x, kFine);
    AddShoreLine(kEdge, kDeep);
    Fill();
    return _points;
  }

 private:
  bool Add(const glm::vec2& at, float apart) {
    const auto [x, z] = CellOf(at, kCell);
    for (int i = x - 1; i <= x + 1; ++i)
      for (int j = z - 1; j <= z + 1; ++j)
        for (const glm::vec2& other : _near[{i, j}])
          if (glm::distance(at, other) < apart) return false;
    _near[{x, z}].push_back(at);
    _points.push_back(at);
    return true;
  }

  void AddFloor(const Floor& floor, float beyond) {
    const float angle = glm::radians(floor.turn);
    const glm::vec2 right(std::cos(angle), -std::sin(angle)), ahead(std::sin(angle), std::cos(angle));
    const glm::vec2 half = floor.half + beyond;
    const glm::vec2 corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    for (int side = 0; side < 4; ++side) {
      const float length = 2 * (side % 2 ? half.y : half.x);
      const int pieces = std::max(1, static_cast<int>(length / kFine));
      for (int i = 0; i < pieces; ++i) {
        const glm::vec2 at = half * glm::mix(corners[side], corners[side + 1],
                                             static_cast<float>(i) / static_cast<float>(pieces));
        Add(floor.at + right * at.x + ahead * at.y, 0.6f);
      }
    }
  }

  void AddWay(const Way& way) {
    for (size_t i = 1; i < way.Path.size(); ++i) {
      const glm::vec2 along = way.Path[i] - way.Path[i - 1];
      const glm::vec2 aside = glm::normalize(glm::vec2(-along.y, along.x)) * (way.Width / 2);
      const int pieces = std::max(1, static_cast<int>(glm::length(along) / 1.5f));
      for (int piece = 0; piece <= pieces; ++piece) {
        const glm::vec2 at =
            way.Path[i - 1] + along * (static_cast<float>(piece) / static_cast<float>(pieces));
        const float wide = _chance.Float(0.7f, 1.4f);
        Add(at + aside * wide, 0.7f);
        Add(at - aside * _chance.Float(0.7f, 1.4f), 0.7f);
      }
    }
  }

  template <class Radius>
  void AddRing(float radius, Radius radiusAt, const glm::vec2& middle, float apart = kFine) {
    const int count = static_cast<int>(glm::two_pi<float>() * radius / apart);
    for (int i = 0; i < count; ++i) {
      const float turn = (static_cast<float>(i) + _chance.Float(-0.25f, 0.25f)) / static_cast<float>(count);
      const float angle = turn * glm::two_pi<float>();
      Add(middle + glm::vec2(std::cos(angle), std::sin(angle)) * radiusAt(turn * 360), apart * 0.6f);
    }
  }

  void AddShoreLine(float part, float apart) {
    AddRing(
        _relief.WayToWater(0) * part,
        [&](float angle) { return _relief.WayToWater(angle < 0 ? angle + 360 : angle) * part; }, glm::vec2(0),
        apart);
  }

  void Fill() {
    float farthest = 0;
    for (const float way : _relief.Shore) farthest = std::max(farthest, way * kEdge);
    for (const float step : {kFine, kDeep})
      for (float z = -farthest; z < farthest; z += step * 0.87f)
        for (float x = -farthest; x < farthest; x += step) {
          const float shift = std::fmod(std::abs(z), step * 1.74f) < step * 0.87f ? step / 2 : 0;
          const glm::vec2 at(x + shift + step * _chance.Float(-0.2f, 0.2f),
                             z + step * _chance.Float(-0.2f, 0.2f));
          const float out = _relief.Out(at);
          if (step == kFine ? out < 1.05f : out < kEdge) Add(at, step * 0.68f);
        }
  }

  const Relief& _relief;
  engine::Random _chance{5};
  std::vector<glm::vec2> _points;
  std::map<std::pair<int, int>, std::vector<glm::vec2>> _near;
};

engine::Color Shaded(const engine::Color& color, float light) {
  return {color.r * light, color.g * light, color.b * light, color.a};
}

/// Finds out what a piece of ground is, and its colour.
class Painter {
 public:
  Painter(const Relief& relief, const Paint& paint) : _relief(relief), _paint(paint) {}

  void Colour(TerrainMesh::Face& face) {
    const glm::vec3 middle = face.Middle();
    const glm::vec2 at = Flat(middle);
    const float shade = 1 + _chance.Float(-0.035f, 0.035f);
    const Stain* const stain = StainAt(at);
    face.soil = stain ? stain->As : SoilAt(at, middle.y, face.normal.y);
    face.color = Shaded(stain ? stain->Color : ColorOf(face.soil, at, middle.y), shade);
  }

 private:
  const Stain* StainAt(const glm::vec2& at) const {
    const auto found = std::ranges::find_if(_paint.Stains, [&](const Stain& stain) {
      return glm::distance(at, stain.At) < stain.Radius * (1 + 0.16f * Noise(at, 7, 3));
    });
    return found == _paint.Stains.end() ? nullptr : &*found;
  }

  Soil SoilAt(const glm::vec2& at, float height, float upright) const {
    if (height < 0) return Soil::Bed;
    const float grass = _paint.Beach + 0.3f * Noise(at, 17, 7);
    const bool isTrodden =
        std::ranges::any_of(_relief.Ways, [&](const Way& way) { return way.DistanceTo(at) < way.Width / 2; });
    if (upright < kWalkable) return Soil::Rock;
    if (height < grass) return Soil::Beach;
    return isTrodden ? Soil::Earth : Soil::Grass;
  }

  engine::Color ColorOf(Soil soil, const glm::vec2& at, float height) const {
    const float patch = std::clamp(0.5f + 0.8f * Noise(at, 23, 2), 0.f, 1.f);
    switch (soil) {
      case Soil::Bed:
        return Shaded(_paint.Sand, std::max(0.6f, 0.84f + height * 0.06f));
      case Soil::Beach:
        return Shaded(_paint.Sand, height < 0.18f ? 0.88f : 1);
      case Soil::Grass:
        return height < _paint.Beach + 0.45f ? Mix(_paint.Meadow, _paint.Sand, 0.35f)
                                             : Mix(_paint.Grass, _paint.Meadow, patch);
      case Soil::Rock:
        return Shaded(_paint.Rock, 0.93f + 0.14f * patch);
      case Soil::Earth:
        return _paint.Earth;
    }
    return _paint.Rock;
  }

  const Relief& _relief;
  const Paint& _paint;
  engine::Random _chance{9};
};

}  // namespace

float TerrainMesh::Face::Area() const {
  return glm::length(glm::cross(corners[1] - corners[0], corners[2] - corners[0])) / 2;
}

TerrainMesh::TerrainMesh(const Relief& relief, const Paint& paint) { Lay(relief, paint); }

void TerrainMesh::Lay(const Relief& relief, const Paint& paint) {
  Net net(relief);
  const std::vector<glm::vec2>& points = net.Spread();
  std::vector<glm::vec3> corners;
  corners.reserve(points.size());
  for (const glm::vec2& point : points) corners.emplace_back(point.x, relief.HeightAt(point), point.y);

  Painter painter(relief, paint);
  for (const auto& [a, b, c] : engine::Triangulate(points)) {
    Face face{{corners[a], corners[b], corners[c]}, {}, Soil::Bed, {}};
    face.normal = glm::cross(face.corners[1] - face.corners[0], face.corners[2] - face.corners[0]);
    if (glm::length(face.normal) < 1e-6f) continue;
    if (face.normal.y < 0) {
      std::swap(face.corners[1], face.corners[2]);
      face.normal = -face.normal;
    }
    face.normal = glm::normalize(face.normal);
    painter.Colour(face);

    const int number = static_cast<int>(_faces.size());
    const auto [fromX, fromZ] = CellOf(Flat(glm::min(glm::min(corners[a], corners[b]), corners[c])), kCell);
    const auto [toX, toZ] = CellOf(Flat(glm::max(glm::max(corners[a], corners[b]), corners[c])), kCell);
    for (int x = fromX; x <= toX; ++x)
      for (int z = fromZ; z <= toZ; ++z) _cells[{x, z}].push_back(number);
    _faces.push_back(face);
  }
}

const TerrainMesh::Face* TerrainMesh::FaceAt(const glm::vec2& at) const {
  const auto cell = _cells.find(CellOf(at, kCell));
  if (cell == _cells.end()) return nullptr;
  const auto isLeftOf = [&](const glm::vec3& from, const glm::vec3& to) {
    return (to.x - from.x) * (at.y - from.z) - (to.z - from.z) * (at.x - from.x) <= 1e-4f;
  };
  for (const int number : cell->second) {
    const auto& [a, b, c] = _faces[number].corners;
    if (isLeftOf(a, b) && isLeftOf(b, c) && isLeftOf(c, a)) return &_faces[number];
  }
  return nullptr;
}

float TerrainMesh::HeightAt(const glm::vec2& at) const {
  const Face* const face = FaceAt(at);
  if (!face) return 0;
  const glm::vec3 &from = face->corners[0], &normal = face->normal;
  return from.y - (normal.x * (at.x - from.x) + normal.z * (at.y - from.z)) / normal.y;
}

std::vector<engine::MeshRef> TerrainMesh::Meshes() const {
  std::map<Cell, engine::Mesh::Group> squares;
  for (const Face& face : _faces) {
    auto& vertices = squares[CellOf(Flat(face.Middle()), kSquare)].vertices;
    for (const glm::vec3& corner : face.corners) vertices.push_back({corner, face.normal, face.color});
  }
  std::vector<engine::MeshRef> meshes;
  for (auto& [cell, group] : squares) meshes.push_back(engine::Mesh::Make({std::move(group)}));
  return meshes;
}

}  // namespace game::terrain
