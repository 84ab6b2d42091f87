#include <BulletCollision/CollisionShapes/btShapeHull.h>

#include <algorithm>

#include "engine/physics/PhysicsWorld.hpp"

namespace engine::physics {
namespace {

Surface Hull(const btConvexShape& form, const btTransform& place) {
  btShapeHull hull(&form);
  hull.buildHull(form.getMargin());
  btVector3 middle(0, 0, 0);
  for (int index = 0; index < hull.numVertices(); ++index)
    middle += hull.getVertexPointer()[index] / hull.numVertices();

  Surface surface{{}, true};
  for (int triangle = 0; triangle < hull.numTriangles(); ++triangle) {
    const unsigned* corners = hull.getIndexPointer() + triangle * 3;
    const btVector3 &a = hull.getVertexPointer()[corners[0]], &b = hull.getVertexPointer()[corners[1]],
                    &c = hull.getVertexPointer()[corners[2]];
    const bool outward = (b - a).cross(c - a).dot(a - middle) > 0;
    for (const btVector3& corner : {a, outward ? b : c, outward ? c : b})
      surface.corners.push_back(FromBullet(place * corner));
  }
  return surface;
}

Surface Triangles(const btConcaveShape& form, const btTransform& place, const Box& box) {
  struct Collector : btTriangleCallback {
    const btTransform& place;
    Surface surface{{}, false};
    explicit Collector(const btTransform& place) : place(place) {}
    void processTriangle(btVector3* corners, int, int) override {
      for (int corner = 0; corner < 3; ++corner)
        surface.corners.push_back(FromBullet(place * corners[corner]));
    }
  } collector(place);
  btVector3 low, high;
  btTransformAabb(ToBullet(box.half), 0, place.inverse() * At(ToBullet(box.center)), low, high);
  form.processAllTriangles(&collector, low, high);
  return std::move(collector.surface);
}

}  // namespace

std::vector<Surface> Surfaces(const Box& box, LayerMask mask) {
  PhysicsWorld& world = PhysicsWorld::Now();
  world.Sync();
  // Takes colliders by their bounds, as it would take long to find out whether the ground itself touches the
  // box.
  std::vector<CollisionPart*> parts = world.Along(ToBullet(box.center), {0, 0, 0}, ToBullet(box.half));
  std::ranges::sort(parts, {}, &CollisionPart::order);
  std::vector<Surface> surfaces;
  for (const CollisionPart* const part : parts) {
    const Collider& collider = part->collider;
    if (collider.IsTrigger() || !mask.Has(collider.Owner().Layer())) continue;
    if (dynamic_cast<const CharacterController*>(&collider) || (part->body && !part->body->IsKinematic()))
      continue;
    const btTransform& place = part->proxy->getWorldTransform();
    const btCollisionShape& form = *part->shape->form;
    Surface surface = form.isConvex() ? Hull(static_cast<const btConvexShape&>(form), place)
                                      : Triangles(static_cast<const btConcaveShape&>(form), place, box);
    if (!surface.corners.empty()) surfaces.push_back(std::move(surface));
  }
  return surfaces;
}

}  // namespace engine::physics
