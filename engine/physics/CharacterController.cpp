#include "engine/base/Clock.hpp"
#include "engine/physics/PhysicsWorld.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(CharacterController)

namespace {

constexpr float kGap = 0.01f;  // metres kept to everything, so that a path along a wall or floor is free

/// The capsule of a character during one move.
class Stride {
 public:
  Stride(const Object& character, btCapsuleShape& form, const glm::vec3& start, float slope)
      : _character(&character), _form(&form), _walkable(std::cos(glm::radians(slope))), _at(start) {}

  const glm::vec3& At() const { return _at; }
  Collider* Ground() const { return _ground; }

  void ComeOut() {
    for (int attempt = 0; attempt < 8; ++attempt) {
      std::optional<Meeting> deepest;
      for (CollisionPart* part : Solids(glm::vec3(0))) {
        const auto meeting = World().Meet(*_form, ToBullet(_at), *part);
        if (meeting && (!deepest || meeting->distance < deepest->distance)) deepest = meeting;
      }
      if (!deepest) return;
      _at += deepest->normal * (kGap - deepest->distance);
    }
  }

  /// Moves up to the ceiling, and around an edge that only the capsule's round head touches.
  void Rise(float height) {
    for (int turn = 0; turn < 3 && height > 1e-4f; ++turn) {
      const auto ceiling = Blocked({0, height, 0});
      const float free = ceiling ? std::clamp(ceiling->distance - kGap, 0.f, height) : height;
      _at.y += free;
      height -= free;
      if (!ceiling) return;
      const glm::vec3& normal = ceiling->normal;
      Slide(glm::vec3(normal.x, 0, normal.z) * (height * -normal.y));
      height *= 1 - normal.y * normal.y;
    }
  }

  /// Slides along `way`, or climbs a low step if that leads farther.
  void Walk(const glm::vec3& way, float stepHeight) {
    Stride step = *this;
    Slide(way);
    const float gone = glm::dot(_at - step._at, way);
    if (gone > glm::dot(way, way) * 0.99f) return;
    const glm::vec3 start = step._at;
    const float highest = step.Feet() + stepHeight;
    step.Rise(stepHeight);
    const float risen = step._at.y - start.y;
    step.Slide(way);
    step.Sink(risen);
    if (step._firm && step._groundHeight <= highest && glm::dot(step._at - start, way) > gone) *this = step;
  }

  /// Moves level, or along ground that is flat enough to walk on. Slides along everything else.
  void Slide(const glm::vec3& whole) {
    glm::vec3 way = whole;
    for (int turn = 0; turn < 4 && glm::length(way) > 1e-5f; ++turn) {
      const auto hit = Blocked(way);
      if (!hit) {
        _at += way;
        return;
      }
      const glm::vec3 ahead = glm::normalize(way);
      const float facing = std::max(-glm::dot(ahead, hit->normal), 0.1f);
      const glm::vec3 free = ahead * std::clamp(hit->distance - kGap / facing, 0.f, glm::length(way));
      _at += free;
      way -= free;
      glm::vec3 normal = hit->normal;
      if (normal.y >= _walkable) {
        way.y = 1e-4f - (normal.x * way.x + normal.z * way.z) / normal.y;
        continue;
      }
      normal.y = 0;
      if (glm::length(normal) < 1e-3f) return;
      normal = glm::normalize(normal);
      way.y = 0;
      way -= normal * glm::dot(way, normal) * 1.01f;  // a little away from the wall, or rounding leads back
      if (glm::dot(way, whole) <= 0) return;
    }
  }

  /// Moves down by `height` or to the ground, and on along ground that is too steep to stand on.
  void Sink(float height) {
    _ground = nullptr;
    _firm = false;
    for (int turn = 0; turn < 3; ++turn) {
      const auto floor = Blocked({0, -height - kGap, 0});
      if (!floor) {
        _at.y -= height;
        return;
      }
      const float free = std::min(floor->distance - kGap, height);  // below 0 restores the gap
      _at.y -= free;
      height -= free;
      _ground = floor->collider;
      _groundHeight = floor->point.y;
      _firm = IsWalkable(*floor);
      if (_firm || height < 1e-4f) return;
      const glm::vec3& normal = floor->normal;
      Slide(glm::vec3(normal.x, 0, normal.z) * (height * normal.y));
      height *= 1 - normal.y * normal.y;
    }
  }

 private:
  float Feet() const { return _at.y - _form->getHalfHeight() - _form->getRadius(); }
  static PhysicsWorld& World() { return PhysicsWorld::Now(); }

  bool IsWalkable(const physics::Hit& hit) const {
    if (hit.normal.y >= _walkable) return true;
    // An edge has no slope of its own; what counts is the face behind it.
    const glm::vec3 behind = hit.point - glm::vec3(hit.normal.x, 0, hit.normal.z) * 0.02f;
    const auto face = World().Raycast(PhysicsWorld::PartOf(*hit.collider),
                                      ToBullet(behind + glm::vec3(0, 0.05f, 0)), {0, -0.1f, 0});
    return face && face->normal.y >= _walkable;
  }

  std::vector<CollisionPart*> Solids(const glm::vec3& way) const {
    const float radius = _form->getRadius();
    const btVector3 half(radius, radius + _form->getHalfHeight(), radius);
    auto solids = World().Along(ToBullet(_at), ToBullet(way), half);
    std::erase_if(solids, [&](const CollisionPart* part) {
      return part->collider.IsTrigger() || part->collider.Owner().IsBelow(*_character);
    });
    return solids;
  }

  std::optional<physics::Hit> Blocked(const glm::vec3& way) const {
    std::optional<physics::Hit> nearest;
    for (CollisionPart* part : Solids(way)) {
      const auto hit = World().Sweep(*part, *_form, ToBullet(_at), ToBullet(way));
      if (hit && (!nearest || hit->distance < nearest->distance)) nearest = hit;
    }
    return nearest;
  }

  const Object* _character;
  btCapsuleShape* _form;
  float _walkable;  // least height of a normal of ground to walk on
  glm::vec3 _at;
  Collider* _ground = nullptr;
  float _groundHeight = 0;
  bool _firm = false;  // the ground is flat enough to stay there
};

}  // namespace

std::unique_ptr<Collider::Shape> CharacterController::MakeShape() const {
  auto shape = Shape::Capsule(Owner(), Center, Radius, Height);
  shape->upright = true;
  return shape;
}

void CharacterController::Move(const glm::vec3& way) {
  if (!IsRunning()) return;
  PhysicsWorld::Now().Sync();
  Object& object = Owner();
  const auto shape = CurrentShape();
  const glm::vec3 start = object.Position();
  const glm::vec3 level(way.x, 0, way.z);

  const glm::vec3 from = start + shape->center;
  Stride stride(object, static_cast<btCapsuleShape&>(*shape->form), from, Slope);
  stride.ComeOut();
  stride.Rise(way.y);
  if (_grounded && way.y <= 0)
    stride.Walk(level, StepHeight);
  else
    stride.Slide(level);
  if (way.y <= 0) stride.Sink(-way.y);
  _ground = way.y <= 0 ? stride.Ground() : nullptr;
  _grounded = _ground;

  if (stride.At() != from) object.SetPosition(stride.At() - shape->center);
  const float time = clock::Delta();
  _velocity = time > 0 ? (object.Position() - start) / time : glm::vec3(0);
}

}  // namespace engine
