#include "engine/physics/Collider.hpp"

#include <glm/common.hpp>

#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(BoxCollider)
COMPONENT(SphereCollider)
COMPONENT(CapsuleCollider)

Collider::Collider() : _part(std::make_unique<CollisionPart>(*this)) {}
Collider::~Collider() { PhysicsWorld::Now().Remove(*_part); }

void Collider::OnEnabled() { PhysicsWorld::Now().Add(*_part); }
void Collider::OnDisabled() { PhysicsWorld::Now().Remove(*_part); }
void Collider::OnMoved() { PhysicsWorld::Now().Change(*_part); }

void Collider::ShapeChanged() {
  _part->reshaped = true;
  PhysicsWorld::Now().Change(*_part);
}

void Collider::SetTrigger(bool trigger) {
  if (trigger == Trigger) return;
  PhysicsWorld::Now().EndContacts(*_part);  // first, so that each contact ends as the kind that it began as
  Trigger = trigger;
  PhysicsWorld::Now().Change(*_part);
}

std::shared_ptr<Collider::Shape> Collider::CurrentShape() const {
  if (_part->shape && !_part->reshaped && _part->scale == Owner().Scale()) return _part->shape;
  return MakeShape();
}

Box Collider::Bounds() const {
  const auto shape = CurrentShape();
  if (!shape) return {Owner().Position()};
  btVector3 low, high;
  shape->form->getAabb(shape->PlaceOf(Owner()), low, high);
  return {FromBullet((low + high) / 2), FromBullet((high - low) / 2)};
}

glm::vec3 Collider::ClosestPoint(const glm::vec3& point) const {
  const auto shape = CurrentShape();
  if (!shape) return Owner().Position();
  const btTransform place = shape->PlaceOf(Owner());
  if (shape->form->getShapeType() == BOX_SHAPE_PROXYTYPE) {
    const glm::vec3 half = FromBullet(static_cast<btBoxShape&>(*shape->form).getHalfExtentsWithMargin());
    const glm::vec3 inside = FromBullet(place.invXform(ToBullet(point)));
    return FromBullet(place * ToBullet(glm::clamp(inside, -half, half)));
  }
  btSphereShape dot(0);
  btCollisionObject one, self;
  one.setCollisionShape(&dot);
  one.setWorldTransform(At(ToBullet(point)));
  self.setCollisionShape(shape->form.get());
  self.setWorldTransform(place);
  const Box bounds = Bounds();
  const float far = glm::distance(point, bounds.center) + glm::length(bounds.half);
  const auto meeting = PhysicsWorld::Now().Meet(one, self, far);
  return meeting && meeting->distance > 0 ? meeting->point : point;
}

void BoxCollider::SetSize(const glm::vec3& size) {
  Size = size;
  ShapeChanged();
}

void BoxCollider::SetCenter(const glm::vec3& center) {
  Center = center;
  ShapeChanged();
}

void SphereCollider::Set(const glm::vec3& center, float radius) {
  Center = center;
  Radius = radius;
  ShapeChanged();
}

void CapsuleCollider::Set(const glm::vec3& center, float radius, float height) {
  Center = center;
  Radius = radius;
  Height = height;
  ShapeChanged();
}

std::unique_ptr<Collider::Shape> BoxCollider::MakeShape() const {
  auto shape = std::make_unique<Shape>();
  const glm::vec3& scale = Owner().Scale();
  shape->form = std::make_unique<btBoxShape>(ToBullet(glm::abs(Size * scale) / 2.f));
  shape->form->setMargin(std::min(shape->form->getMargin(), 0.01f));  // the margin rounds the edges
  shape->center = Center * scale;
  return shape;
}

std::unique_ptr<Collider::Shape> SphereCollider::MakeShape() const {
  auto shape = std::make_unique<Shape>();
  const glm::vec3 scale = glm::abs(Owner().Scale());
  shape->form = std::make_unique<btSphereShape>(Radius * std::max({scale.x, scale.y, scale.z}));
  shape->center = Center * Owner().Scale();
  return shape;
}

std::unique_ptr<Collider::Shape> Collider::Shape::Capsule(const Object& object, const glm::vec3& center,
                                                          float radius, float height) {
  auto shape = std::make_unique<Shape>();
  const glm::vec3 scale = glm::abs(object.Scale());
  const float wide = radius * std::max(scale.x, scale.z);
  shape->form = std::make_unique<btCapsuleShape>(wide, std::max(height * scale.y - 2 * wide, 0.f));
  shape->center = center * object.Scale();
  return shape;
}

std::unique_ptr<Collider::Shape> CapsuleCollider::MakeShape() const {
  return Shape::Capsule(Owner(), Center, Radius, Height);
}

}  // namespace engine
