// Shapes that rays and bodies meet. A collider without a RigidBody above it is a thing that stands, or that
// code moves: rays and overlaps find it at its new place at once, also in the same frame.
#pragma once

#include <glm/vec3.hpp>
#include <memory>

#include "engine/scene/Component.hpp"

namespace engine {

struct Box {
  glm::vec3 center{0}, half{0};
  glm::vec3 Min() const { return center - half; }
  glm::vec3 Max() const { return center + half; }
};

class Collider;

/// Two colliders that touch, as the component that hears of it sees them.
struct Contact {
  Collider* own;
  Collider* other;
  glm::vec3 point;  // where they first touched
};

class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  /// Triggers stop nobody and only tell who is inside. Queries find them unless told otherwise.
  bool IsTrigger() const { return Trigger; }
  void SetTrigger(bool trigger);
  Box Bounds() const;  // in the world, along its axes
  glm::vec3 ClosestPoint(const glm::vec3& point) const;

  struct Shape;  // the physics library's side

 protected:
  virtual std::unique_ptr<Shape> MakeShape() const = 0;
  std::shared_ptr<Shape> CurrentShape() const;
  void ShapeChanged();

 private:
  void OnEnabled() override;
  void OnDisabled() override;  // ends its contacts with an event
  void OnMoved() override;

  friend struct PhysicsWorld;
  std::unique_ptr<struct CollisionPart> _part;
  bool Trigger = false;

  FIELDS(Collider, Trigger)
};

class BoxCollider : public Collider {
 public:
  const glm::vec3& GetSize() const { return Size; }
  void SetSize(const glm::vec3& size);
  const glm::vec3& GetCenter() const { return Center; }
  void SetCenter(const glm::vec3& center);

 private:
  std::unique_ptr<Shape> MakeShape() const override;
  glm::vec3 Center{0}, Size{1};
  FIELDS_AFTER(Collider, BoxCollider, Center, Size)
};

class SphereCollider : public Collider {
 public:
  void Set(const glm::vec3& center, float radius);

 private:
  std::unique_ptr<Shape> MakeShape() const override;
  glm::vec3 Center{0};
  float Radius = 0.5f;
  FIELDS_AFTER(Collider, SphereCollider, Center, Radius)
};

/// Upright; Height is the whole height.
class CapsuleCollider : public Collider {
 public:
  void Set(const glm::vec3& center, float radius, float height);

 private:
  std::unique_ptr<Shape> MakeShape() const override;
  glm::vec3 Center{0};
  float Radius = 0.5f, Height = 2;
  FIELDS_AFTER(Collider, CapsuleCollider, Center, Radius, Height)
};

/// The shape that the Model on the same object has when this is switched on. With `Convex`, and on a free
/// RigidBody, it has no hollows.
class ModelCollider : public Collider {
  std::unique_ptr<Shape> MakeShape() const override;
  bool Convex = false;
  FIELDS_AFTER(Collider, ModelCollider, Convex)
};

}  // namespace engine
