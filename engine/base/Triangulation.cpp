#include "engine/base/Triangulation.hpp"

#include <algorithm>
#include <map>
#include <numeric>

namespace engine {
namespace {

using Corners = std::array<int, 3>;

/// A triangle with the circle through its corners.
struct Circled {
  Corners corners;
  double x, z, radius;  // the radius is squared

  Circled(const std::vector<glm::dvec2>& points, const Corners& corners) : corners(corners) {
    const glm::dvec2 &a = points[corners[0]], b = points[corners[1]] - a, c = points[corners[2]] - a;
    const double area = 2 * (b.x * c.y - b.y * c.x), bb = b.x * b.x + b.y * b.y, cc = c.x * c.x + c.y * c.y;
    const glm::dvec2 middle =
        area == 0 ? glm::dvec2(1e9) : glm::dvec2(c.y * bb - b.y * cc, b.x * cc - c.x * bb) / area;
    x = a.x + middle.x;
    z = a.y + middle.y;
    radius = middle.x * middle.x + middle.y * middle.y;
  }
};

/// Adds the three points of a large triangle around all others.
void AddFrame(std::vector<glm::dvec2>& points) {
  glm::dvec2 low(1e9), high(-1e9);
  for (const glm::dvec2& point : points) {
    low = glm::dvec2(std::min(low.x, point.x), std::min(low.y, point.y));
    high = glm::dvec2(std::max(high.x, point.x), std::max(high.y, point.y));
  }
  const glm::dvec2 middle = (low + high) / 2.;
  const double size = 40 * std::max({high.x - low.x, high.y - low.y, 1.});
  points.insert(points.end(), {{middle.x - size, middle.y - size / 2},
                               {middle.x, middle.y + size},
                               {middle.x + size, middle.y - size / 2}});
}

}  // namespace

// Adds the points from left to right. A triangle is finished once its circle lies left of the newest point.
std::vector<Corners> Triangulate(std::span<const glm::vec2> from) {
  std::vector<Corners> finished;
  if (from.size() < 3) return finished;
  const int count = static_cast<int>(from.size());
  std::vector<glm::dvec2> points(from.begin(), from.end());
  AddFrame(points);
  std::vector<int> order(count);
  std::iota(order.begin(), order.end(), 0);
  std::ranges::sort(order, {}, [&](int at) { return std::pair(points[at].x, points[at].y); });

  std::vector<Circled> open{Circled(points, {count, count + 1, count + 2})};
  for (const int newest : order) {
    const glm::dvec2& point = points[newest];
    std::map<std::pair<int, int>, int> sides;  // of the triangles that the point replaces, counted
    std::erase_if(open, [&](const Circled& one) {
      const double x = point.x - one.x, z = point.y - one.z;
      if (x > 0 && x * x > one.radius) {
        finished.push_back(one.corners);
        return true;
      }
      if (x * x + z * z >= one.radius) return false;
      for (int i = 0; i < 3; ++i) ++sides[std::minmax({one.corners[i], one.corners[(i + 1) % 3]})];
      return true;
    });
    for (const auto& [side, often] : sides)
      if (often == 1) open.emplace_back(points, Corners{side.first, side.second, newest});
  }
  for (const Circled& one : open) finished.push_back(one.corners);
  std::erase_if(finished, [&](const Corners& corners) { return std::ranges::max(corners) >= count; });
  return finished;
}

}  // namespace engine
