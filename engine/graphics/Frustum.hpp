// Frustum culling: only the part of the world that a view matrix shows needs to be drawn.
#pragma once

#include <algorithm>
#include <glm/gtc/matrix_access.hpp>
#include <span>
#include <vector>

#include "engine/graphics/Gl.hpp"
#include "engine/physics/Collider.hpp"

namespace engine {

inline float DistanceTo(const Box& box, const glm::vec3& point) {
  return glm::length(glm::max(glm::abs(point - box.center) - box.half, 0.f));
}

/// Whether the line from `eye` to `point` enters the box and leaves it again.
inline bool LooksThrough(const Box& box, const glm::vec3& eye, const glm::vec3& point) {
  const glm::vec3 one = (box.Min() - eye) / (point - eye), other = (box.Max() - eye) / (point - eye);
  const glm::vec3 in = glm::min(one, other), out = glm::max(one, other);
  const float begin = std::max({in.x, in.y, in.z}), end = std::min({out.x, out.y, out.z});
  return begin > 0 && begin <= end && end < 1;
}

struct Frustum {
  glm::vec4 planes[6];  // their normals point inwards
  glm::vec4 eye;        // where the view is seen from: a point or, with w = 0, a direction

  explicit Frustum(const glm::mat4& toClip) : eye(glm::inverse(toClip) * glm::vec4(0, 0, -1, 0)) {
    if (std::abs(eye.w) > 1e-6f) eye /= eye.w;
    for (int i = 0; i < 6; ++i) {
      planes[i] = glm::row(toClip, 3) + glm::row(toClip, i / 2) * (i % 2 ? 1.f : -1.f);
      planes[i] /= glm::length(glm::vec3(planes[i]));
    }
  }
  bool Sees(const Box& box) const {
    for (const glm::vec4& plane : planes) {
      const glm::vec3 way(plane);
      if (glm::dot(way, box.center) + plane.w + glm::dot(glm::abs(way), box.half) <= 0) return false;
    }
    return true;
  }
  /// Whether the whole box is inside.
  bool Holds(const Box& box) const {
    for (const glm::vec4& plane : planes) {
      const glm::vec3 way(plane);
      if (glm::dot(way, box.center) + plane.w < glm::dot(glm::abs(way), box.half)) return false;
    }
    return true;
  }
};

/// Some triangles of a larger mesh: the box around them, and the range of their vertices.
struct MeshChunk {
  Box box;
  int first, count;
};

/// Draws the chunks that can be seen, neighbours as one range. `boxOf(chunk)` is the chunk's box in the
/// world.
template <class BoxOf>
void DrawSeen(const VertexBuffer& vertices, std::span<const MeshChunk> chunks, const Frustum& frustum,
              BoxOf boxOf) {
  std::vector<VertexBuffer::Range> ranges;
  for (const MeshChunk& chunk : chunks) {
    if (!frustum.Sees(boxOf(chunk))) continue;
    if (!ranges.empty() && ranges.back().first + ranges.back().count == chunk.first)
      ranges.back().count += chunk.count;
    else
      ranges.push_back({chunk.first, chunk.count});
  }
  if (!ranges.empty()) vertices.DrawRanges(ranges);
}

}  // namespace engine
