#include "engine/graphics/Simplify.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>
#include <span>

namespace engine {
namespace {

constexpr float kSame = 1e-4f;  // metres; points nearer to each other count as one

glm::vec3 Across(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c) {
  return glm::cross(b - a, c - a);  // its length is twice the triangle's area
}

/// Merges pairs of neighbouring points, again and again, first those that change the surface least.
class MeshSimplifier {
 public:
  explicit MeshSimplifier(std::span<const Mesh::Vertex> vertices);

  void Simplify(float off);
  std::vector<Mesh::Vertex> Vertices(std::span<const Mesh::Vertex> before) const;

 private:
  struct Point {
    glm::vec3 at;
    std::vector<glm::vec4> planes;  // of all triangles at this point and at those merged into it
    std::vector<int> triangles;
  };
  struct Triangle {
    std::array<int, 3> points;
    bool isGone = false;
    bool Has(int point) const { return std::ranges::find(points, point) != points.end(); }
  };
  struct Pair {
    float off;  // metres from the merged point to the farthest plane of the two points
    int kept, gone;
    glm::vec3 at;
  };

  int Find(const glm::vec3& at);
  glm::vec3 Normal(const Triangle& triangle) const {
    const auto& [a, b, c] = triangle.points;
    return Across(_points[a].at, _points[b].at, _points[c].at);
  }
  void KeepOutline();
  float Thickness() const;
  Pair Join(int one, int other) const;
  bool AreOpposite(const Pair& pair) const;
  bool Turns(const Pair& pair) const;
  void Apply(const Pair& pair);

  std::vector<Point> _points;
  std::vector<Triangle> _triangles;
};

MeshSimplifier::MeshSimplifier(std::span<const Mesh::Vertex> vertices) {
  for (size_t at = 0; at + 2 < vertices.size(); at += 3) {
    Triangle triangle{
        {Find(vertices[at].position), Find(vertices[at + 1].position), Find(vertices[at + 2].position)}};
    const glm::vec3 across = Normal(triangle);
    triangle.isGone = across == glm::vec3(0);
    const glm::vec3 normal = triangle.isGone ? across : glm::normalize(across);
    for (const int point : triangle.points) {
      _points[point].planes.emplace_back(normal, -glm::dot(normal, vertices[at].position));
      _points[point].triangles.push_back(static_cast<int>(_triangles.size()));
    }
    _triangles.push_back(triangle);
  }
  KeepOutline();
}

int MeshSimplifier::Find(const glm::vec3& at) {
  const auto known =
      std::ranges::find_if(_points, [&](const Point& point) { return glm::distance(point.at, at) < kSame; });
  if (known == _points.end()) return _points.push_back({at, {}, {}}), static_cast<int>(_points.size()) - 1;
  return static_cast<int>(known - _points.begin());
}

/// Adds planes along the edges where a surface ends, as nothing else would hold these edges in place.
void MeshSimplifier::KeepOutline() {
  std::map<std::pair<int, int>, glm::vec3> sides;
  for (const Triangle& triangle : _triangles)
    for (int i = 0; i < 3 && !triangle.isGone; ++i)
      sides[{triangle.points[i], triangle.points[(i + 1) % 3]}] = glm::normalize(Normal(triangle));
  for (const auto& [side, normal] : sides) {
    if (sides.contains({side.second, side.first})) continue;
    const glm::vec3& from = _points[side.first].at;
    const glm::vec3 out = glm::normalize(glm::cross(_points[side.second].at - from, normal));
    for (const int point : {side.first, side.second})
      _points[point].planes.emplace_back(out, -glm::dot(out, from));
  }
}

/// About how thick the thing is: right for a stick, twice too much for a plate, 0 for a flat surface.
float MeshSimplifier::Thickness() const {
  float room = 0, area = 0;
  for (const Triangle& triangle : _triangles) {
    const glm::vec3 normal = Normal(triangle);
    room += glm::dot(normal, _points[triangle.points[0]].at - _points[0].at) / 6;
    area += glm::length(normal) / 2;
  }
  return area > 0 ? 4 * std::abs(room) / area : 0;
}

/// Finds where to merge two points: at one of them or halfway, whichever is nearest to the planes of both.
/// The merged point never lies outside the surface, or it would hide things fastened there, such as an eye.
MeshSimplifier::Pair MeshSimplifier::Join(int one, int other) const {
  constexpr float kOut = 0.001f;  // metres
  const glm::vec3 &from = _points[one].at, &to = _points[other].at;
  Pair best{INFINITY, one, other, from};
  for (const glm::vec3& at : {from, to, (from + to) * 0.5f}) {
    float off = 0;
    for (const int point : {one, other})
      for (const glm::vec4& plane : _points[point].planes) {
        const float out = glm::dot(plane, glm::vec4(at, 1));
        off = std::max(off, out > kOut ? INFINITY : -out);
      }
    if (off < best.off) best = {off, one, other, at};
  }
  return best;
}

/// Whether the points lie on opposite sides of a thing, which merging them would pinch together.
bool MeshSimplifier::AreOpposite(const Pair& pair) const {
  constexpr float kOpposite = -0.4f;
  return std::ranges::any_of(_points[pair.kept].planes, [&](const glm::vec4& one) {
    return std::ranges::any_of(_points[pair.gone].planes, [&](const glm::vec4& other) {
      return glm::dot(glm::vec3(one), glm::vec3(other)) < kOpposite;
    });
  });
}

/// Whether merging the points would turn a triangle into quite another direction.
bool MeshSimplifier::Turns(const Pair& pair) const {
  for (const int point : {pair.kept, pair.gone})
    for (const int index : _points[point].triangles) {
      const Triangle& triangle = _triangles[index];
      if (triangle.isGone || (triangle.Has(pair.kept) && triangle.Has(pair.gone))) continue;
      glm::vec3 at[3];
      for (int i = 0; i < 3; ++i)
        at[i] = triangle.points[i] == point ? pair.at : _points[triangle.points[i]].at;
      const glm::vec3 before = Normal(triangle), after = Across(at[0], at[1], at[2]);
      if (glm::dot(before, after) <= 0.4f * glm::length(before) * glm::length(after)) return true;
    }
  return false;
}

void MeshSimplifier::Apply(const Pair& pair) {
  Point &kept = _points[pair.kept], &gone = _points[pair.gone];
  kept.at = pair.at;
  kept.planes.insert(kept.planes.end(), gone.planes.begin(), gone.planes.end());
  for (const int index : gone.triangles) {
    Triangle& triangle = _triangles[index];
    if (triangle.isGone) continue;
    if (triangle.Has(pair.kept)) {
      triangle.isGone = true;
      continue;
    }
    std::ranges::replace(triangle.points, pair.gone, pair.kept);
    kept.triangles.push_back(index);
  }
}

void MeshSimplifier::Simplify(float off) {
  constexpr float kOfThickness = 0.25f;
  off = std::min(off, Thickness() * kOfThickness);
  for (bool hasChanged = true; hasChanged;) {
    hasChanged = false;
    std::vector<Pair> pairs;
    for (const Triangle& triangle : _triangles)
      for (int i = 0; i < 3 && !triangle.isGone; ++i) {
        const int from = triangle.points[i], to = triangle.points[(i + 1) % 3];
        if (from > to) continue;  // the triangle beside it has the same edge
        const Pair pair = Join(from, to);
        if (pair.off < off) pairs.push_back(pair);
      }
    std::ranges::sort(pairs, {}, &Pair::off);
    std::vector<bool> isNew(_points.size());
    for (const Pair& pair : pairs) {
      if (isNew[pair.kept] || isNew[pair.gone] || AreOpposite(pair) || Turns(pair)) continue;
      for (const int point : {pair.kept, pair.gone})
        for (const int index : _points[point].triangles)
          for (const int near : _triangles[index].points) isNew[near] = true;
      Apply(pair);
      hasChanged = true;
    }
  }
}

std::vector<Mesh::Vertex> MeshSimplifier::Vertices(std::span<const Mesh::Vertex> before) const {
  std::vector<Mesh::Vertex> vertices;
  for (size_t i = 0; i < _triangles.size(); ++i) {
    const Triangle& triangle = _triangles[i];
    if (triangle.isGone) continue;
    const auto old = before.subspan(3 * i, 3);
    const auto place = [&](int at) { return _points[triangle.points[at]].at; };
    const bool hasMoved = glm::distance(place(0), old[0].position) > kSame ||
                          glm::distance(place(1), old[1].position) > kSame ||
                          glm::distance(place(2), old[2].position) > kSame;
    for (int at = 0; at < 3; ++at) {
      vertices.push_back(old[at]);
      if (!hasMoved) continue;
      vertices.back().position = place(at);
      vertices.back().normal = glm::normalize(Normal(triangle));
    }
  }
  return vertices;
}

}  // namespace

void Simplify(std::vector<Mesh::Vertex>& vertices, size_t first, float off) {
  const auto part = std::span(vertices).subspan(first);
  if (part.empty()) return;
  MeshSimplifier simplifier(part);
  simplifier.Simplify(off);
  const std::vector<Mesh::Vertex> fewer = simplifier.Vertices(part);
  vertices.resize(first);
  vertices.insert(vertices.end(), fewer.begin(), fewer.end());
}

}  // namespace engine
