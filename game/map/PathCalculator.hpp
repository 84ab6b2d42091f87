// A way over the map, and how far along it each of its points lies.
#pragma once

#include <glm/vec3.hpp>
#include <vector>

namespace game::map {

class PathCalculator {
 public:
  explicit PathCalculator(std::vector<glm::vec3> points = {});

  const std::vector<glm::vec3>& Points() const { return _points; }
  float GetFullLength() const { return _lengths.empty() ? 0 : _lengths.back(); }
  /// The point after this part of the way, 0 to 1.
  glm::vec3 GetPoint(float progress) const;

 private:
  std::vector<glm::vec3> _points;
  std::vector<float> _lengths;  // from the start to the end of each leg
};

}  // namespace game::map
