// Components and interfaces for the templates of constructions.
#pragma once

#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

namespace game::construction {

/// `OnRemoved` runs on every component of a construction and of its child objects, just before the
/// construction is removed from a dove. It doesn't run when the whole dove goes, or when a newer piece takes
/// the construction's place.
struct IDestroyable {
  virtual ~IDestroyable() = default;
  virtual void OnRemoved() = 0;
};

/// Changes the look of a construction when it is previewed, built or moved.
struct IConstructionChangerAfterBuild {
  virtual ~IConstructionChangerAfterBuild() = default;
  virtual void Change() = 0;  // for a new object or a preview
  virtual void Apply() = 0;   // after a move
};

/// A component that must not work in a preview.
struct IDisabledComponentInBuildPreview {
  virtual ~IDisabledComponentInBuildPreview() = default;
  virtual void Disable() = 0;
};

/// Points where sharks could bite. Nothing in the game asks for them at present.
class PointForAttack : public engine::Component {
 public:
  glm::vec3 GetNearPoint(const glm::vec3& last) const;

 private:
  std::vector<engine::Ref<engine::Object>> _points;
  FIELDS(PointForAttack, _points)
};

/// A place on a wall for a decoration, which takes the angle of this object.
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
