// What the templates of constructions say about themselves.
#pragma once

#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

namespace game::construction {

/// `OnRemoved` runs on every component of a construction and of what stands below it, just before the player
/// or an enemy removes it. It doesn't run when the scene ends.
struct IDestroyable {
  virtual ~IDestroyable() = default;
  virtual void OnRemoved() = 0;
};

/// Changes the look of a construction when it is built or moved.
struct IConstructionChangerAfterBuild {
  virtual ~IConstructionChangerAfterBuild() = default;
  virtual void Change() = 0;  // its object has just been made
  virtual void Apply() = 0;   // it was moved
};

/// A component that must not work in a preview.
struct IDisabledComponentInBuildPreview {
  virtual ~IDisabledComponentInBuildPreview() = default;
  virtual void Disable() = 0;
};

/// Where sharks bite.
class PointForAttack : public engine::Component {
 public:
  glm::vec3 GetNearPoint(const glm::vec3& last) const;

 private:
  std::vector<engine::Ref<engine::Object>> _points;
  FIELDS(PointForAttack, _points)
};

/// Where a wall carries its decoration, which turns with this object.
class WallMarker : public engine::Component {
 public:
  engine::Ref<engine::Object> Point;
  FIELDS(WallMarker, Point)
};

/// Shows another object at some angles, because a wall across the corner of a floor is longer than one along
/// its side.
class ChangeGameobjectByAngle : public engine::Component, public IConstructionChangerAfterBuild {
 public:
  void Change() override { Apply(); }
  void Apply() override;

 private:
  void OnCreated() override;
  bool IsAngleForChange() const;

  std::vector<float> _anglesForChange{45, 135, 225, 315, -45, -135, -225, -315};
  engine::Ref<engine::Object> _ordinary, _rotated;
  FIELDS(ChangeGameobjectByAngle, _anglesForChange, _ordinary, _rotated)
};

}  // namespace game::construction
