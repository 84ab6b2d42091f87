// The Delaunay triangulation: joins points of a plane into triangles that are as little pointed as possible.
#pragma once

#include <array>
#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace engine {

/// The triangles, each as the indices of its three points. Together they fill the convex hull of all points.
std::vector<std::array<int, 3>> Triangulate(std::span<const glm::vec2> points);

}  // namespace engine
