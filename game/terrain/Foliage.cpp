#include "game/terrain/Foliage.hpp"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Random.hpp"
#include "engine/scene/Template.hpp"

namespace game::terrain {
namespace {

constexpr float kPatch = 12;  // metres

struct Shape {
  std::vector<engine::Mesh::Vertex> vertices;
  float reach = 0;  // metres from its middle to the end of the farthest leaf
};

/// All triangles of a template's models.
Shape ShapeOf(const std::string& look) {
  Shape shape;
  const engine::Object* const thing = engine::FindLook(look);
  if (!thing) return shape;
  for (const engine::Model* const model : thing->FindAllBelow<engine::Model>()) {
    const glm::mat4& place = model->Owner().Matrix();
    const glm::mat3 turn = glm::inverseTranspose(glm::mat3(place));
    for (const engine::Mesh::Group& group : model->GetMesh()->Groups())
      for (const engine::Mesh::Vertex& vertex : group.vertices) {
        const glm::vec3 at = place * glm::vec4(vertex.position, 1);
        shape.vertices.push_back({at, glm::normalize(turn * vertex.normal), vertex.color});
        shape.reach = std::max(shape.reach, glm::length(glm::vec2(at.x, at.z)));
      }
  }
  return shape;
}

class Sower {
 public:
  Sower(const TerrainMesh& ground, const std::vector<Floor>& taken, const std::vector<Floor>& clear)
      : _ground(ground), _taken(taken), _clear(clear) {}

  void Sow(const Plant& plant, int kind) {
    const Shape shape = ShapeOf(plant.Look);
    if (shape.vertices.empty() || plant.Every <= 0) return;
    for (const TerrainMesh::Face& face : _ground.Faces()) {
      if (face.soil != plant.On) continue;
      const glm::vec3 middle = face.Middle();
      const float group = 1 + plant.Clumps * 2.2f * Noise({middle.x, middle.z}, 13, kind + 3);
      float due = std::max(0.f, group) * face.Area() / plant.Every;
      for (; _chance.Float(0, 1) < due; --due) {
        const glm::vec3 at = AnyPoint(face);
        if (IsFree(at)) Plant(shape, plant, at, face.normal);
      }
    }
  }

  std::vector<engine::MeshRef> Meshes(bool castShadows) {
    std::vector<engine::MeshRef> meshes;
    for (auto& [cell, group] : _squares)
      meshes.push_back(castShadows ? engine::Mesh::Make({std::move(group)})
                                   : engine::Mesh::MakeForCard(std::move(group)));
    return meshes;
  }

 private:
  glm::vec3 AnyPoint(const TerrainMesh::Face& face) {
    float a = _chance.Float(0, 1), b = _chance.Float(0, 1);
    if (a + b > 1) a = 1 - a, b = 1 - b;
    const auto& [first, second, third] = face.corners;
    return first + (second - first) * a + (third - first) * b;
  }

  bool IsFree(const glm::vec3& at) const {
    return std::ranges::none_of(_taken, [&](const Floor& floor) {
      return floor.DistanceTo({at.x, at.z}) < 0.25f;
    });
  }

  /// Whether no leaf reaches into `_clear`. Leaves may hang over its edges a little.
  bool IsClear(const glm::vec3& at, float reach) const {
    return std::ranges::none_of(_clear, [&](const Floor& floor) {
      return floor.DistanceTo({at.x, at.z}) < reach - 0.3f;
    });
  }

  void Plant(const Shape& shape, const terrain::Plant& plant, const glm::vec3& at, const glm::vec3& up) {
    const float size = _chance.Float(plant.Size.x, plant.Size.y), light = _chance.Float(0.9f, 1.08f);
    const glm::vec3 tilted = glm::normalize(up + glm::vec3(0, 1, 0));
    const glm::vec3 axis = glm::cross(glm::vec3(0, 1, 0), tilted);
    const float lean = std::acos(std::clamp(tilted.y, -1.f, 1.f));
    glm::quat turn = glm::angleAxis(_chance.Float(0, 6.28f), glm::vec3(0, 1, 0));
    if (glm::length(axis) > 1e-4f) turn = glm::angleAxis(lean, glm::normalize(axis)) * turn;
    if (!IsClear(at, shape.reach * size)) return;  // after the random draws, or the other plants would move

    const std::pair cell(static_cast<int>(std::floor(at.x / kPatch)),
                         static_cast<int>(std::floor(at.z / kPatch)));
    auto& all = _squares[cell].vertices;
    for (const engine::Mesh::Vertex& vertex : shape.vertices) {
      const engine::Color& color = vertex.color;
      all.push_back({at + turn * (vertex.position * size),
                     turn * vertex.normal,
                     {color.r * light, color.g * light, color.b * light, color.a}});
    }
  }

  const TerrainMesh& _ground;
  const std::vector<Floor>& _taken;
  const std::vector<Floor>& _clear;
  engine::Random _chance{17};
  std::map<std::pair<int, int>, engine::Mesh::Group> _squares;
};

}  // namespace

std::vector<engine::MeshRef> ScatterFoliage(const std::vector<Plant>& plants, const TerrainMesh& ground,
                                            const std::vector<Floor>& taken, const std::vector<Floor>& clear,
                                            bool castShadows) {
  Sower sower(ground, taken, clear);
  int kind = 0;
  for (const Plant& plant : plants) sower.Sow(plant, kind++);
  return sower.Meshes(castShadows);
}

}  // namespace game::terrain
