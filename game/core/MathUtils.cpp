#include "game/core/MathUtils.hpp"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <numbers>

namespace game::core {

float MathUtils::PointDirection(const glm::vec2& from, const glm::vec2& to) {
  return engine::WrapAngle(glm::degrees(std::atan2(to.y - from.y, to.x - from.x)));
}

float MathUtils::Sin(float degrees, float length) { return std::sin(glm::radians(degrees)) * length; }
float MathUtils::Cos(float degrees, float length) { return std::cos(glm::radians(degrees)) * length; }

float MathUtils::GetAngle(float current, float to) {
  return glm::degrees(std::asin(std::sin(glm::radians(to - current))));
}

float MathUtils::SetAngle(float current, float to, float speed) {
  return current + std::clamp(GetAngle(current, to), -speed, speed);
}

bool MathUtils::ContainsPoint(const std::vector<glm::vec2>& polygon, const glm::vec2& point) {
  bool inside = false;
  for (size_t index = 0; index < polygon.size(); ++index) {
    const glm::vec2 &to = polygon[index], &from = polygon[(index + polygon.size() - 1) % polygon.size()];
    if ((to.y <= point.y) == (from.y <= point.y)) continue;
    if (point.x < (from.x - to.x) * (point.y - to.y) / (from.y - to.y) + to.x) inside = !inside;
  }
  return inside;
}

std::optional<glm::vec3> MathUtils::LineIntersect(const glm::vec3& point1, const glm::vec3& direction1,
                                                  const glm::vec3& point2, const glm::vec3& direction2) {
  const glm::vec3 between = point2 - point1, across = glm::cross(direction1, direction2);
  const float area = glm::dot(across, across);
  if (std::abs(glm::dot(between, across)) >= 0.0001f || area <= 0.0001f) return std::nullopt;
  return point1 + direction1 * (glm::dot(glm::cross(between, direction2), across) / area);
}

glm::vec2 MathUtils::GetRowsAndCols(int pieces, float width, float height) {
  const float big = std::max(width / height, height / width),
              small = std::min(width / height, height / width);
  float side = big * std::floor(std::sqrt(static_cast<float>(pieces)) / big);
  while (small * side * side < static_cast<float>(pieces)) side += big;
  return {side, small * side};
}

std::vector<glm::vec2> ConvexHull::Around(std::vector<glm::vec2> points) {
  if (points.size() < 2) return points;
  const glm::vec2 start =
      *std::min_element(points.begin(), points.end(),
                        [](const glm::vec2& one, const glm::vec2& other) { return one.x < other.x; });
  constexpr float kRound = 2 * std::numbers::pi_v<float>;
  std::vector<glm::vec2> hull{start};
  glm::vec2 current = start;
  float bearing = 0;
  while (!points.empty()) {  // always on to the point with the smallest turn
    float smallest = 2 * kRound, next = 0;
    const glm::vec2* nearest = nullptr;
    for (const glm::vec2& point : points) {
      const glm::vec2 way = point - current;
      if (glm::dot(way, way) < 1e-10f) continue;
      float angle = std::atan2(way.x, -way.y);
      if (angle < 0) angle += kRound;
      const float turn = std::fmod(kRound - (bearing - angle), kRound);
      if (turn >= smallest) continue;
      smallest = turn;
      next = angle;
      nearest = &point;
    }
    if (!nearest) break;
    bearing = next;
    current = *nearest;
    hull.push_back(current);
    if (const glm::vec2 way = current - start; glm::dot(way, way) < 1e-10f) break;
    std::erase(points, current);
  }
  return hull;
}

bool Area::Overlaps(const Area& other) const {
  const auto within = [](float value, float from, float size) {
    return value >= from && value <= from + size;
  };
  return (within(x, other.x, other.width) || within(other.x, x, width)) &&
         (within(y, other.y, other.height) || within(other.y, y, height));
}

}  // namespace game::core
