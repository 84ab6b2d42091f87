#include "game/world/Waypoints.hpp"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(Waypoints)

void Waypoints::SetSizeArea(float radius) {
  constexpr float kSmall = 2;  // metres; a smaller circle needs more points to look round
  if (_radius == 0) return;
  const int count = radius < kSmall ? _frequencyPoints * static_cast<int>(3 * radius)
                                    : static_cast<int>(static_cast<float>(_frequencyPoints) * radius);
  if (count == static_cast<int>(_points.size())) return;
  _radius = radius;
  _points.clear();
  for (int point = 0; point < count; ++point) {
    const float angle = glm::two_pi<float>() / static_cast<float>(count) * static_cast<float>(point);
    _points.push_back(_center + glm::vec3(std::cos(angle), 0, std::sin(angle)) * radius);
  }
}

void Waypoints::SetCenter(const glm::vec3& center, float radius) {
  if (radius != 0 && center != _center) _points.clear();
  _center = center;
  _radius = radius;
  SetSizeArea(radius);
}

glm::vec3 Waypoints::GetPoint(int index) const {
  return index >= 0 && index < static_cast<int>(_points.size()) ? _points[index] : glm::vec3(0);
}

glm::vec3 Waypoints::GetNextPoint() {
  const int last = static_cast<int>(_points.size()) - 1;
  const int index = std::min(_currentPoint, last);
  _currentPoint = index < last ? index + 1 : 0;
  return _currentPointPosition = GetPoint(index);
}

void Waypoints::SelectNearPoint(const glm::vec3& position) {
  const auto nearest = std::ranges::min_element(
      _points, {}, [&](const glm::vec3& point) { return glm::distance(point, position); });
  if (nearest != _points.end()) _currentPoint = static_cast<int>(nearest - _points.begin());
}

int Waypoints::Length() {
  if (_points.empty()) SetSizeArea(_radius);
  return static_cast<int>(_points.size());
}

}  // namespace game::world
