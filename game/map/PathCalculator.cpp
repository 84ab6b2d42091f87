#include "game/map/PathCalculator.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game::map {

PathCalculator::PathCalculator(std::vector<glm::vec3> points) : _points(std::move(points)) {
  float length = 0;
  for (size_t i = 1; i < _points.size(); ++i)
    _lengths.push_back(length += glm::distance(_points[i - 1], _points[i]));
}

glm::vec3 PathCalculator::GetPoint(float progress) const {
  if (_points.empty()) return glm::vec3(0);
  const float gone = GetFullLength() * progress;
  const auto leg = std::ranges::upper_bound(_lengths, gone);
  if (leg == _lengths.end()) return _points.back();
  const auto end = static_cast<size_t>(leg - _lengths.begin()) + 1;
  const glm::vec3 way = _points[end - 1] - _points[end];
  return _points[end] + way * ((*leg - gone) / glm::length(way));
}

}  // namespace game::map
