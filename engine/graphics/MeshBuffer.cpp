#include "engine/graphics/MeshBuffer.hpp"

#include <algorithm>
#include <map>

namespace engine {
namespace {

std::unique_ptr<VertexBuffer> Send(const std::vector<PackedVertex>& packed,
                                   const std::vector<std::uint32_t>& indices) {
  using Field = VertexBuffer::Field;
  auto vertices = std::make_unique<VertexBuffer>(
      std::initializer_list<Field>{Field::Vec3, Field::Bytes4, Field::Bytes4, Field::Vec2});
  vertices->Fill(packed);
  vertices->SetIndices(indices);
  return vertices;
}

struct ByPlace {
  bool operator()(const glm::vec3& a, const glm::vec3& b) const {
    return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
  }
};

std::unique_ptr<VertexBuffer> MakeGroup(const Mesh::Group& group) {
  VertexBufferBuilder builder;
  for (const Mesh::Vertex& vertex : group.vertices)
    builder.Add({vertex.position, vertex.normal, PackBytes(vertex.color.Vector()), vertex.texture});
  return builder.Send();
}

/// The group for drawing only its depth: all faces that meet at a point share one vertex.
std::unique_ptr<VertexBuffer> MakeShape(const Mesh::Group& group) {
  std::map<glm::vec3, std::uint32_t, ByPlace> known;
  std::vector<PackedVertex> vertices;
  std::vector<std::uint32_t> indices;
  for (const Mesh::Vertex& vertex : group.vertices) {
    const auto [place, isNew] = known.emplace(vertex.position, static_cast<std::uint32_t>(vertices.size()));
    if (isNew) vertices.emplace_back(vertex.position, vertex.normal, ~0u);
    indices.push_back(place->second);
  }
  return Send(vertices, indices);
}

/// The group with smooth normals, so that its faces stay joined when they are moved outwards.
std::unique_ptr<VertexBuffer> MakeHull(const Mesh::Group& group) {
  std::map<glm::vec3, glm::vec3, ByPlace> soft;
  for (const Mesh::Vertex& vertex : group.vertices) soft[vertex.position] += vertex.normal;
  VertexBufferBuilder builder;
  for (const Mesh::Vertex& vertex : group.vertices)
    builder.Add({vertex.position, glm::normalize(soft[vertex.position] + vertex.normal * 0.01f), ~0u});
  return builder.Send();
}

}  // namespace

PackedVertex::PackedVertex(const glm::vec3& position, const glm::vec3& normal, std::uint32_t color,
                           const glm::vec2& texture)
    : position(position),
      normal(PackBytes(glm::vec4(normal * 0.5f + 0.5f, 0))),
      color(color),
      texture(texture) {}

void VertexBufferBuilder::Add(const PackedVertex& vertex) {
  constexpr size_t kFace = 8;  // vertices to search, as the triangles of a face follow each other
  const auto from = _vertices.end() - static_cast<std::ptrdiff_t>(std::min(kFace, _vertices.size()));
  const auto known = std::find(from, _vertices.end(), vertex);
  _indices.push_back(static_cast<std::uint32_t>(known - _vertices.begin()));
  if (known == _vertices.end()) _vertices.push_back(vertex);
}

std::unique_ptr<VertexBuffer> VertexBufferBuilder::Send() const { return engine::Send(_vertices, _indices); }

MeshBuffer::MeshBuffer(const Mesh& mesh) {
  for (const Mesh::Group& group : mesh.Groups()) {
    groups.push_back(MakeGroup(group));
    shapes.push_back(MakeShape(group));
  }
}

void MeshBuffer::AddHulls(const Mesh& mesh) {
  for (const Mesh::Group& group : mesh.Groups()) hulls.push_back(MakeHull(group));
}

MeshBuffer& Mesh::Buffer() const {
  if (_buffer) return *_buffer;
  _buffer = std::make_shared<MeshBuffer>(*this);
  if (_isForCard)
    for (Group& group : _groups) group.vertices = {};
  return *_buffer;
}

}  // namespace engine
