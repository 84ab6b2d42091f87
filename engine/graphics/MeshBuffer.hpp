// Meshes in the form that the graphics card takes.
#pragma once

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Model.hpp"

namespace engine {

struct PackedVertex {
  glm::vec3 position;
  std::uint32_t normal, color;
  glm::vec2 texture;

  PackedVertex(const glm::vec3& position, const glm::vec3& normal, std::uint32_t color,
               const glm::vec2& texture = glm::vec2(0));
  bool operator==(const PackedVertex&) const = default;
};

/// Collects triangles. A vertex that several triangles of a face share is stored only once.
class VertexBufferBuilder {
 public:
  void Add(const PackedVertex& vertex);  // called three times for a triangle
  int Count() const { return static_cast<int>(_indices.size()); }
  const std::vector<std::uint32_t>& Indices() const { return _indices; }
  std::unique_ptr<VertexBuffer> Send() const;

 private:
  std::vector<PackedVertex> _vertices;
  std::vector<std::uint32_t> _indices;
};

struct MeshBuffer {
  std::vector<std::unique_ptr<VertexBuffer>> groups, hulls;
  /// The groups with fewer vertices, to draw only their depth.
  std::vector<std::unique_ptr<VertexBuffer>> shapes;

  explicit MeshBuffer(const Mesh& mesh);
  /// Adds the hulls: the groups with smooth normals, along which a shader moves them outwards to draw a rim.
  void AddHulls(const Mesh& mesh);
};

}  // namespace engine
