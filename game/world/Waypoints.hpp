#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "engine/scene/Component.hpp"

namespace game::world {

/// Points on a level circle, handed out one after the other. Sharks patrol on such circles.
class Waypoints : public engine::Component {
 public:
  /// Makes a circle of this radius, unless it would have as many points as before or `_radius` is still 0.
  void SetSizeArea(float radius);
  void SetCenter(const glm::vec3& center, float radius);

  glm::vec3 GetNextPoint();  // the current point, then moves on
  glm::vec3 GetCurrent() const { return GetPoint(_currentPoint); }
  glm::vec3 GetPoint(int index) const;  // zero for an unknown index
  void SelectNearPoint(const glm::vec3& position);
  int Length();

  /// The point that `GetNextPoint` returned last.
  const glm::vec3& GetCurrentPointPosition() const { return _currentPointPosition; }

  const glm::vec3& Center() const { return _center; }
  float GetRadius() const { return _radius; }

 private:
  void OnCreated() override { SetSizeArea(_radius); }

  float _radius = 0;  // metres; 0 is no circle
  glm::vec3 _center{0};
  int _frequencyPoints = 1;  // for each metre of the radius
  std::vector<glm::vec3> _points;
  int _currentPoint = 0;
  glm::vec3 _currentPointPosition{0};
  FIELDS(Waypoints, _radius, _center, _frequencyPoints)
};

}  // namespace game::world
