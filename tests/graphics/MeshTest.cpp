#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/graphics/Model.hpp"

namespace {

using namespace engine;

size_t Triangles(const Mesh& mesh) { return mesh.Groups()[0].vertices.size() / 3; }

TEST(Meshes, HaveFewerTrianglesFromAfarAndKeepTheirOutline) {
  using Form = ModelPart::Form;
  struct Case {
    Form form;
    glm::vec3 size;
  };
  for (const auto& [form, size] : {Case{Form::Rock, {0.5f, 0.4f, 0.6f}}, Case{Form::Ball, glm::vec3(0.4f)},
                                   Case{Form::Cone, {0.1f, 0.5f, 0.1f}}}) {
    ModelPart part;
    part.Kind = form;
    part.Size = size;
    part.Sides = 12;
    part.Top = 0.3f;
    const MeshRef mesh = Mesh::Make({part});
    EXPECT_EQ(&mesh->LodFrom(1), mesh.get());
    size_t before = Triangles(*mesh);
    for (const float metres : {4.f, 8.f, 20.f}) {
      const Mesh& seen = mesh->LodFrom(metres);
      EXPECT_LE(Triangles(seen), before);
      before = Triangles(seen);
      for (const Mesh::Vertex& vertex : seen.Groups()[0].vertices)
        EXPECT_NEAR(glm::length(vertex.normal), 1, 1e-3f);
      const glm::vec3 lost = mesh->Bounds().half - seen.Bounds().half;
      for (int axis = 0; axis < 3; ++axis) {
        EXPECT_GT(lost[axis], -0.002f) << "would hide what is fastened to it";
        EXPECT_LT(lost[axis], metres / 200 + 0.02f);
      }
    }
    EXPECT_LT(before * 10, Triangles(*mesh) * 9);
  }
}

TEST(Meshes, ALeafIsSeenFromBothSidesWhicheverWayItLooks) {
  for (int across = 0; across < 3; ++across) {
    ModelPart leaf;
    leaf.Kind = ModelPart::Form::Plate;
    leaf.Size = glm::vec3(0);
    leaf.Path.resize(3, glm::vec3(0));
    leaf.Path[1][(across + 1) % 3] = leaf.Path[2][(across + 2) % 3] = 1;
    const MeshRef mesh = Mesh::Make({leaf});
    const auto& vertices = mesh->Groups()[0].vertices;
    ASSERT_EQ(vertices.size(), 6);
    const auto way = [&](int first) {
      const glm::vec3 at = vertices[first].position;
      return glm::cross(vertices[first + 1].position - at, vertices[first + 2].position - at);
    };
    EXPECT_EQ(way(0), -way(3)) << across;
  }
}

}  // namespace
