#include <LinearMath/btConvexHullComputer.h>

#include <glm/geometric.hpp>

#include "engine/graphics/Model.hpp"
#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(ModelCollider)

namespace {

constexpr float kMargin = 0.01f;

/// The triangles of a mesh, sorted for the library once for all colliders with this mesh.
struct Triangles {
  explicit Triangles(MeshRef model) : model(std::move(model)) {
    for (const Mesh::Group& group : this->model->Groups())
      for (size_t index = 0; index + 2 < group.vertices.size(); index += 3) {
        const Mesh::Vertex* const vertex = &group.vertices[index];
        const glm::vec3 &a = vertex[0].position, &b = vertex[1].position, &c = vertex[2].position;
        const bool outward = glm::dot(glm::cross(b - a, c - a), vertex[0].normal) >= 0;
        mesh.addTriangle(ToBullet(a), ToBullet(outward ? b : c), ToBullet(outward ? c : b));
      }
    form = std::make_unique<btBvhTriangleMeshShape>(&mesh, true);
    form->setMargin(0);
  }

  static std::shared_ptr<Triangles> Of(const MeshRef& model) {
    static auto& known = *new std::map<const Mesh*, std::weak_ptr<Triangles>>;
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    std::weak_ptr<Triangles>& shared = known[model.get()];
    auto triangles = shared.lock();
    if (!triangles) shared = triangles = std::make_shared<Triangles>(model);
    return triangles;
  }

  const MeshRef model;  // kept, or another mesh might get its address
  btTriangleMesh mesh;
  std::unique_ptr<btBvhTriangleMeshShape> form;
};

std::unique_ptr<btCollisionShape> Hull(const Mesh& mesh, const glm::vec3& scale) {
  std::vector<glm::vec3> corners;
  for (const Mesh::Group& group : mesh.Groups())
    for (const Mesh::Vertex& vertex : group.vertices) corners.push_back(vertex.position * scale);
  btConvexHullComputer hull;
  hull.compute(&corners.front().x, sizeof(glm::vec3), static_cast<int>(corners.size()), kMargin, 0.5f);
  auto form =
      std::make_unique<btConvexHullShape>(&hull.vertices[0].x(), hull.vertices.size(), sizeof(btVector3));
  form->setMargin(kMargin);
  form->recalcLocalAabb();
  return form;
}

}  // namespace

std::unique_ptr<Collider::Shape> ModelCollider::MakeShape() const {
  const Model* const model = Owner().Find<Model>();
  if (!model || !model->GetMesh()) return nullptr;
  const MeshRef& mesh = model->GetMesh();
  const auto& groups = mesh->Groups();
  if (std::all_of(groups.begin(), groups.end(), [](const auto& group) { return group.vertices.empty(); }))
    return nullptr;

  auto shape = std::make_unique<Shape>();
  // A free body gets a convex hull, as forces need an inside, which single triangles don't have.
  const RigidBody* const body = Owner().FindAbove<RigidBody>();
  if (Convex || (body && body->IsRunning() && !body->IsKinematic())) {
    shape->form = Hull(*mesh, Owner().Scale());
    return shape;
  }
  const auto triangles = Triangles::Of(mesh);
  shape->triangles = triangles;
  shape->form =
      std::make_unique<btScaledBvhTriangleMeshShape>(triangles->form.get(), ToBullet(Owner().Scale()));
  shape->form->setMargin(0);
  return shape;
}

}  // namespace engine
