#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Random.hpp"
#include "engine/base/Triangulation.hpp"

namespace {

double Cross(const glm::dvec2& a, const glm::dvec2& b) { return a.x * b.y - a.y * b.x; }

TEST(Triangulation, FillsASquareWithoutPointedTriangles) {
  engine::Random chance(1);
  std::vector<glm::vec2> points{{0, 0}, {10, 0}, {10, 10}, {0, 10}};
  for (int i = 0; i < 300; ++i) points.emplace_back(chance.Float(0.1f, 9.9f), chance.Float(0.1f, 9.9f));

  double area = 0;
  for (const auto& [a, b, c] : engine::Triangulate(points)) {
    const glm::dvec2 first = points[a], ab = glm::dvec2(points[b]) - first,
                     ac = glm::dvec2(points[c]) - first;
    area += std::abs(Cross(ab, ac)) / 2;
    // No point lies inside the circle around a triangle, or other triangles would be less pointed.
    const double twice = 2 * Cross(ab, ac), bb = ab.x * ab.x + ab.y * ab.y, cc = ac.x * ac.x + ac.y * ac.y;
    const glm::dvec2 middle((ac.y * bb - ab.y * cc) / twice, (ab.x * cc - ac.x * bb) / twice);
    const double radius = std::hypot(middle.x, middle.y);
    for (const glm::dvec2 point : points) {
      const glm::dvec2 way = point - first - middle;
      EXPECT_GT(std::hypot(way.x, way.y), radius - 1e-4);
    }
  }
  EXPECT_NEAR(area, 100, 1e-3);
  EXPECT_TRUE(engine::Triangulate(std::span(points).first(2)).empty());
}

}  // namespace
