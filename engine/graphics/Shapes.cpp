#include "engine/graphics/Shapes.hpp"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <map>
#include <span>

#include "engine/base/Random.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

constexpr float kTurn = glm::two_pi<float>();
constexpr float kFinest = 0.02f;  // metres; smaller bevels can't be seen from afar
constexpr float kOff = 0.02f;     // metres that the outline of a round thing may be off when seen from afar
constexpr Color kBark{0.62f, 0.47f, 0.33f}, kSand{0.9f, 0.8f, 0.6f}, kCliff{0.62f, 0.58f, 0.53f};

using Profile = std::vector<glm::vec2>;

float Widest(const Profile& profile) {
  float widest = 0;
  for (const glm::vec2& point : profile) widest = std::max(widest, point.x);
  return widest;
}

/// Makes the faces of one model part, at its position and turned as it says.
class Sculptor {
 public:
  Sculptor(const ModelPart& part, Lod lod, std::vector<Mesh::Vertex>& vertices)
      : _part(part),
        _lod(lod),
        _vertices(vertices),
        _turn(FromAngles(part.Turn)),
        _seed(SeedOf(part)),
        _random(_seed) {}

  void Shape();

 private:
  /// Depends on the part's position, so that equal planks beside each other differ a little.
  static std::uint64_t SeedOf(const ModelPart& part) {
    const glm::uvec3 place = glm::ivec3(part.At * 100.f);
    return static_cast<unsigned>(part.Seed) * 7919 + place.x * 31 + place.y * 1009 + place.z * 65537;
  }

  /// A flat face with its corners listed around its edge. It is seen from the side that `outward` points to.
  void Face(std::initializer_list<glm::vec3> points, const glm::vec3& outward, const Color& color);
  void Face(std::initializer_list<glm::vec3> points, const glm::vec3& outward) {
    Face(points, outward, _part.Color);
  }
  /// A thin face that is seen from both sides. Its lower side is lit from above, too, as light comes through.
  void Leaf(std::initializer_list<glm::vec3> points, const Color& color) {
    constexpr glm::vec3 kUp(0.0001f, 1, 0.001f);  // aslant, so that no leaf is exactly parallel to it
    Face(points, kUp, color);
    const size_t below = _vertices.size();
    Face(points, -kUp, color);
    for (Mesh::Vertex& vertex : std::span(_vertices).subspan(below))
      vertex.normal = glm::normalize(vertex.normal + glm::vec3(0, 1.4f, 0));
  }

  /// Changes a colour a little, by the direction of its face. So a face keeps its shade in each `Lod`.
  Color Shade(const Color& color, const glm::vec3& normal) const;

  void Box();
  void Beam(int along, float bevel);
  void Turned(Profile profile, int sides, const glm::vec2& stretch = glm::vec2(1));
  void Drum(float top);
  void Ball(bool rough);
  void Palm();
  void Tube(const std::vector<glm::vec3>& path, float from, float to, int sides, const Color& color);
  void Plate();
  void Island();

  int Sides(float across) const {
    const int sides = std::clamp(_part.Sides, 3, 64);
    if (_lod == Lod::Fine || across <= 0) return sides;
    const float enough = kTurn / 2 / std::acos(std::max(0.f, 1 - 2 * kOff / across));
    return std::min(sides, std::max(4, static_cast<int>(std::ceil(enough))));
  }
  float Bevel(float most) const {
    const float bevel = std::clamp(_part.Bevel, 0.f, most);
    return _lod == Lod::Coarse && bevel < kFinest ? 0 : bevel;
  }

  /// Whether the part is too small to be made out from afar.
  bool IsTiny() const {
    return _lod == Lod::Coarse && std::max({_part.Size.x, _part.Size.y, _part.Size.z}) < 2 * kFinest;
  }

  const ModelPart& _part;
  const Lod _lod;
  std::vector<Mesh::Vertex>& _vertices;
  const glm::quat _turn;
  const std::uint64_t _seed;
  Random _random;
};

void Sculptor::Face(std::initializer_list<glm::vec3> points, const glm::vec3& outward, const Color& color) {
  const glm::vec3* const corner = points.begin();
  const int count = static_cast<int>(points.size());
  glm::vec3 normal(0);
  for (int i = 2; i < count; ++i) normal += glm::cross(corner[i - 1] - corner[0], corner[i] - corner[0]);
  if (glm::dot(normal, normal) < 1e-14f) return;
  normal = glm::normalize(normal);
  const bool turned = glm::dot(normal, outward) < 0;
  if (turned) normal = -normal;

  const Color shade = Shade(color, normal);
  for (int i = 2; i < count; ++i)
    for (const int at : {0, turned ? i : i - 1, turned ? i - 1 : i}) {
      glm::vec2 texture(0);
      if (count == 4) texture = {at == 1 || at == 2, at >= 2};
      _vertices.push_back({_part.At + _turn * corner[at], _turn * normal, shade, texture});
    }
}

Color Sculptor::Shade(const Color& color, const glm::vec3& normal) const {
  const glm::ivec3 way = glm::round(normal * 40.f);
  Random chance(_seed + static_cast<std::uint64_t>((way.x * 101 + way.y) * 101 + way.z));
  const float light = 1 + chance.Float(-0.055f, 0.055f), warmth = chance.Float(-0.015f, 0.015f);
  return {color.r * light + warmth, color.g * light, color.b * light - warmth, color.a};
}

void Sculptor::Box() {
  const glm::vec3 half = _part.Size * 0.5f;
  const float bevel = Bevel(std::min({half.x, half.y, half.z}));
  for (int along = 0; along < 3; ++along)
    if (bevel && bevel < kFinest && half[along] > 4 * std::max(half[(along + 1) % 3], half[(along + 2) % 3]))
      return Beam(along, bevel);
  // Each corner of the box is up to three points: one on the plane of each face that meets there.
  const auto point = [&](int face, glm::ivec3 side) {
    glm::vec3 at = half - bevel;
    at[face] = half[face];
    return at * glm::vec3(side);
  };
  const auto side = [](int axis, int sign, int second, int secondSign, int third, int thirdSign) {
    glm::ivec3 sides;
    sides[axis] = sign;
    sides[second] = secondSign;
    sides[third] = thirdSign;
    return sides;
  };
  for (int a = 0; a < 3; ++a) {
    const int b = (a + 1) % 3, c = (a + 2) % 3;
    for (const int i : {-1, 1}) {
      const glm::vec3 out(side(a, i, b, 0, c, 0));
      Face({point(a, side(a, i, b, -1, c, -1)), point(a, side(a, i, b, 1, c, -1)),
            point(a, side(a, i, b, 1, c, 1)), point(a, side(a, i, b, -1, c, 1))},
           out);
      for (const int j : {-1, 1}) {
        if (!bevel) continue;
        const glm::ivec3 low = side(a, i, b, j, c, -1), high = side(a, i, b, j, c, 1);
        Face({point(a, low), point(a, high), point(b, high), point(b, low)},
             glm::vec3(side(a, i, b, j, c, 0)));
        if (a == 0)
          for (const glm::ivec3& corner : {low, high})
            Face({point(0, corner), point(1, corner), point(2, corner)}, glm::vec3(corner));
      }
    }
  }
}

/// Planks and posts have their edges cut along their length alone.
void Sculptor::Beam(int along, float bevel) {
  const int b = (along + 1) % 3, c = (along + 2) % 3;
  const glm::vec3 half = _part.Size * 0.5f;
  const glm::vec2 side(half[b], half[c]), cut = side - bevel;
  const glm::vec2 around[] = {{cut.x, side.y},   {side.x, cut.y},   {side.x, -cut.y}, {cut.x, -side.y},
                              {-cut.x, -side.y}, {-side.x, -cut.y}, {-side.x, cut.y}, {-cut.x, side.y}};
  const auto point = [&](int index, float end) {
    glm::vec3 at;
    at[along] = end * half[along];
    at[b] = around[index % 8].x;
    at[c] = around[index % 8].y;
    return at;
  };
  for (int i = 0; i < 8; ++i)
    Face({point(i, -1), point(i + 1, -1), point(i + 1, 1), point(i, 1)}, point(i, 0) + point(i + 1, 0));
  for (const float end : {-1.f, 1.f})
    Face({point(0, end), point(1, end), point(2, end), point(3, end), point(4, end), point(5, end),
          point(6, end), point(7, end)},
         point(0, end) + point(4, end));
}

/// Turns a profile around the upright axis. The profile runs up outside, and down again inside a hollow
/// thing.
void Sculptor::Turned(Profile profile, int sides, const glm::vec2& stretch) {
  if (profile.size() < 2) return;
  float upward = 0;
  for (size_t i = 1; i < profile.size(); ++i)
    upward += (profile[i].x + profile[i - 1].x) * (profile[i].y - profile[i - 1].y);
  if (upward < 0) std::reverse(profile.begin(), profile.end());
  if (profile.front() != profile.back()) {
    if (profile.front().x > 0) profile.insert(profile.begin(), {0, profile.front().y});
    if (profile.back().x > 0) profile.push_back({0, profile.back().y});
  }
  const auto point = [&](const glm::vec2& at, int side) {
    const float angle = kTurn * (static_cast<float>(side) + 0.5f) / static_cast<float>(sides);
    return glm::vec3(std::sin(angle) * at.x * stretch.x, at.y, std::cos(angle) * at.x * stretch.y);
  };
  for (size_t i = 1; i < profile.size(); ++i) {
    const glm::vec2 from = profile[i - 1], to = profile[i], way = to - from;
    for (int side = 0; side < sides; ++side) {
      const glm::vec3 middle = point({1, 0}, side) + point({1, 0}, side + 1);
      const glm::vec3 outward = glm::normalize(middle) * way.y + glm::vec3(0, -way.x, 0);
      if (from.x == 0)
        Face({point(from, side), point(to, side), point(to, side + 1)}, outward);
      else if (to.x == 0)
        Face({point(from, side), point(from, side + 1), point(to, side)}, outward);
      else
        Face({point(from, side), point(from, side + 1), point(to, side + 1), point(to, side)}, outward);
    }
  }
}

void Sculptor::Drum(float top) {
  const float half = _part.Size.y / 2;
  const float bevel = Bevel(std::min({half, _part.Size.x / 2, _part.Size.z / 2}));
  const float part = _part.Size.x ? 2 * bevel / _part.Size.x : 0;  // the bevel in a profile 1 wide
  Profile profile{{1, -half}, {top, half}};
  if (bevel)
    profile = {{1 - part, -half}, {1, bevel - half}, {top, half - bevel}, {std::max(0.f, top - part), half}};
  Turned(profile, Sides(std::max(_part.Size.x, _part.Size.z) * std::max(1.f, top)),
         {_part.Size.x / 2, _part.Size.z / 2});
}

struct Triangles {
  std::vector<glm::vec3> points;
  std::vector<std::array<int, 3>> faces;
};

/// Twenty equal triangles, each cut into four `cuts` times, with all corners on a sphere of radius 1.
Triangles RoundTriangles(int cuts) {
  const float g = (1 + std::sqrt(5.f)) / 2;
  Triangles ball{{{-1, g, 0},
                  {1, g, 0},
                  {-1, -g, 0},
                  {1, -g, 0},
                  {0, -1, g},
                  {0, 1, g},
                  {0, -1, -g},
                  {0, 1, -g},
                  {g, 0, -1},
                  {g, 0, 1},
                  {-g, 0, -1},
                  {-g, 0, 1}},
                 {{0, 11, 5},  {0, 5, 1},  {0, 1, 7},  {0, 7, 10}, {0, 10, 11}, {1, 5, 9}, {5, 11, 4},
                  {11, 10, 2}, {10, 7, 6}, {7, 1, 8},  {3, 9, 4},  {3, 4, 2},   {3, 2, 6}, {3, 6, 8},
                  {3, 8, 9},   {4, 9, 5},  {2, 4, 11}, {6, 2, 10}, {8, 6, 7},   {9, 8, 1}}};
  for (glm::vec3& point : ball.points) point = glm::normalize(point);
  for (; cuts > 0; --cuts) {
    std::map<std::pair<int, int>, int> middles;
    const auto middle = [&](int a, int b) {
      const auto [known, isNew] =
          middles.try_emplace(std::minmax(a, b), static_cast<int>(ball.points.size()));
      if (isNew) ball.points.push_back(glm::normalize(ball.points[a] + ball.points[b]));
      return known->second;
    };
    std::vector<std::array<int, 3>> finer;
    for (const auto& [a, b, c] : ball.faces) {
      const int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
      finer.insert(finer.end(), {{a, ab, ca}, {b, bc, ab}, {c, ca, bc}, {ab, bc, ca}});
    }
    ball.faces = std::move(finer);
  }
  return ball;
}

void Sculptor::Ball(bool rough) {
  int cuts = _part.Sides <= 5 ? 0 : _part.Sides <= 10 ? 1 : _part.Sides <= 20 ? 2 : 3;
  if (_lod == Lod::Coarse && !rough) {
    constexpr float kFlat[] = {0.1f, 0.028f, 0.007f};  // part of the ball's width that a face cuts off
    const float across = std::max({_part.Size.x, _part.Size.y, _part.Size.z});
    while (cuts > 0 && kFlat[cuts - 1] * across < kOff) --cuts;
  }
  Triangles ball = RoundTriangles(cuts);
  if (rough) {
    // Flattens the ball at random places, as blows of a flat hammer would.
    for (int blow = 0; blow < 14; ++blow) {
      const float height = _random.Float(-1, 1), angle = _random.Float(0, kTurn);
      const float across = std::sqrt(1 - height * height);
      const glm::vec3 from(across * std::sin(angle), height, across * std::cos(angle));
      const float depth = 1 - _part.Rough * _random.Float(0.4f, 1.4f);
      for (glm::vec3& point : ball.points) {
        const float over = glm::dot(point, from) - depth;
        if (over > 0) point -= from * over;
      }
    }
    for (glm::vec3& point : ball.points) point *= 1 + _part.Rough * _random.Float(-0.2f, 0.2f);
  }
  const glm::vec3 half = _part.Size * 0.5f;
  for (const auto& [a, b, c] : ball.faces)
    Face({ball.points[a] * half, ball.points[b] * half, ball.points[c] * half},
         (ball.points[a] + ball.points[b] + ball.points[c]) / half);
}

void Sculptor::Tube(const std::vector<glm::vec3>& path, float from, float to, int sides, const Color& color) {
  if (path.size() < 2) return;
  const int last = static_cast<int>(path.size()) - 1;
  std::vector<std::vector<glm::vec3>> rings;
  glm::vec3 across(0), before(0);
  for (int i = 0; i <= last; ++i) {
    const glm::vec3 way = glm::normalize(path[std::min(i + 1, last)] - path[std::max(i - 1, 0)]);
    if (i == 0) across = std::abs(way.y) > 0.9f ? glm::vec3(1, 0, 0) : glm::vec3(0, 1, 0);
    if (std::abs(glm::dot(across, way)) > 0.999f) across = before;  // the path has turned towards `across`
    across = glm::normalize(across - way * glm::dot(across, way));  // keeps the tube from twisting
    before = way;
    const glm::vec3 up = glm::cross(way, across);
    const float radius = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(last));
    auto& ring = rings.emplace_back();
    for (int side = 0; side <= sides; ++side) {
      const float angle = kTurn * static_cast<float>(side % sides) / static_cast<float>(sides);
      ring.push_back(path[i] + radius * (std::cos(angle) * across + std::sin(angle) * up));
    }
  }
  for (int side = 0; side < sides; ++side) {
    for (int i = 0; i < last; ++i)
      Face({rings[i][side], rings[i][side + 1], rings[i + 1][side + 1], rings[i + 1][side]},
           rings[i][side] + rings[i][side + 1] - 2.f * path[i], color);
    Face({path[0], rings[0][side], rings[0][side + 1]}, path[0] - path[1], color);
    Face({path[last], rings[last][side], rings[last][side + 1]}, path[last] - path[last - 1], color);
  }
}

void Sculptor::Plate() {
  const std::vector<glm::vec3>& path = _part.Path;
  if (path.size() < 3) return;
  glm::vec3 way(0), middle(0);
  for (size_t i = 2; i < path.size(); ++i) way += glm::cross(path[i - 1] - path[0], path[i] - path[0]);
  if (glm::length(way) < 1e-9f) return;
  way = glm::normalize(way);
  for (const glm::vec3& corner : path) middle += corner / static_cast<float>(path.size());
  const glm::vec3 half = way * (_part.Size.x / 2);
  for (size_t i = 2; i < path.size(); ++i) {
    if (_part.Size.x <= 0) {
      Leaf({path[0], path[i - 1], path[i]}, _part.Color);
      continue;
    }
    Face({path[0] + half, path[i - 1] + half, path[i] + half}, way);
    Face({path[0] - half, path[i - 1] - half, path[i] - half}, -way);
  }
  for (size_t i = 0; i < path.size() && _part.Size.x > 0; ++i) {
    const glm::vec3 &from = path[i], &to = path[(i + 1) % path.size()];
    Face({from - half, to - half, to + half, from + half}, from + to - 2.f * middle);
  }
}

void Sculptor::Palm() {
  const float height = _part.Size.y, lean = height * _random.Float(0.12f, 0.3f);
  const float heading = _random.Float(0, kTurn);
  const glm::vec3 ahead(std::sin(heading), 0, std::cos(heading));
  const auto trunk = [&](float part) { return glm::vec3(0, height * part, 0) + ahead * lean * part * part; };
  const float thick = 0.035f * height;
  const int rings = 7;
  for (int ring = 0; ring < rings; ++ring) {  // each a little wider at its top, where old leaves were
    const float from = static_cast<float>(ring) / rings, to = static_cast<float>(ring + 1) / rings;
    const float width = thick * (1.15f - 0.5f * from);
    Tube({trunk(from), trunk(to)}, width * 0.85f, width * 1.1f, 6, kBark);
  }

  const glm::vec3 top = trunk(1);
  const int leaves = 11;
  for (int leaf = 0; leaf < leaves; ++leaf) {
    const float angle = kTurn * (static_cast<float>(leaf) + _random.Float(-0.3f, 0.3f)) / leaves;
    const glm::vec3 out(std::sin(angle), 0, std::cos(angle)), across(out.z, 0, -out.x);
    const float length = height * _part.Size.x * _random.Float(0.4f, 0.5f),
                rise = leaf % 2 ? _random.Float(0.45f, 0.8f) : _random.Float(0.05f, 0.35f);
    const float width = length * 0.13f;
    const auto rib = [&](float part) {
      return top + out * length * part +
             glm::vec3(0, length * (rise * part - (rise + 0.55f) * part * part), 0);
    };
    const int pieces = 5;
    for (int piece = 0; piece < pieces; ++piece) {
      const float from = static_cast<float>(piece) / pieces, to = static_cast<float>(piece + 1) / pieces;
      const auto edge = [&](float part, float side) {
        const float round = std::sin(glm::pi<float>() * std::min(0.1f + part * 0.9f, 1.f));
        const float wide = width * std::sqrt(std::max(round, 0.f));
        return rib(part) + across * side * wide - glm::vec3(0, wide * 0.55f, 0);
      };
      for (const float side : {-1.f, 1.f})
        Leaf({rib(from), rib(to), edge(to, side), edge(from, side)}, _part.Color);
    }
  }
  for (int nut = 0; nut < 3; ++nut) {
    const float angle = kTurn * (static_cast<float>(nut) + 0.2f) / 3;
    ModelPart coconut;
    coconut.Kind = ModelPart::Form::Ball;
    coconut.Sides = 4;
    coconut.Size = glm::vec3(height * 0.06f);
    coconut.Color = {0.45f, 0.31f, 0.2f};
    coconut.At = _part.At + _turn * (top + glm::vec3(std::sin(angle), -0.6f, std::cos(angle)) * thick * 1.3f);
    AddShape(coconut, _lod, _vertices);
  }
}

/// Rings of triangles from the top of the island down over a winding shore to the sea floor.
void Sculptor::Island() {
  const int sides = std::clamp(_part.Sides * 3, 12, 96), rings = sides / 3;
  float phases[10];
  for (float& phase : phases) phase = _random.Float(0, kTurn);
  const auto waves = [&](float angle, int from) {
    return std::sin(angle * 2 + phases[from]) * 0.45f + std::sin(angle * 3 + phases[from + 1]) * 0.3f +
           std::sin(angle * 5 + phases[from + 2]) * 0.25f;
  };
  std::vector<std::vector<glm::vec3>> points(rings + 1);
  for (int ring = 0; ring <= rings; ++ring)
    for (int side = 0; side < sides; ++side) {
      const float out =
          1.35f * (static_cast<float>(ring) + (ring ? _random.Float(-0.25f, 0.25f) : 0)) / rings;
      const float angle =
          kTurn * (static_cast<float>(side) + 0.5f * (ring % 2) + _random.Float(-0.2f, 0.2f)) / sides;
      const float shore = 1 + 0.22f * waves(angle, 0);
      const float hills = 1 + _part.Rough * 2 * waves(angle + out * 2, 3) * std::min(1.f, out * 2);
      const float inland = std::max(0.f, 1 - out);  // 0 at the shore
      const float rise = glm::smoothstep(0.08f, 0.9f, inland) * hills * 0.9f + inland * 0.1f;
      const float height = out < 1 ? _part.Size.y * rise : -_part.Size.y * (out - 1) * 2;
      points[ring].push_back({std::sin(angle) * out * shore * _part.Size.x / 2, height,
                              std::cos(angle) * out * shore * _part.Size.z / 2});
    }
  for (int side = 0; side < sides; ++side) points[0][side] = points[0][0];

  const auto ground = [&](const glm::vec3& a, const glm::vec3& b, const glm::vec3& c) {
    const glm::vec3 normal = glm::normalize(glm::cross(b - a, c - a) + glm::vec3(0, 1e-9f, 0));
    const float height = (a.y + b.y + c.y) / 3;
    const bool isBeach = height < std::min(1.2f, _part.Size.y * 0.18f);
    Face({a, b, c}, {0, 1, 0}, isBeach ? kSand : std::abs(normal.y) < 0.72f ? kCliff : _part.Color);
  };
  for (int ring = 0; ring < rings; ++ring)
    for (int side = 0; side < sides; ++side) {
      const int next = (side + 1) % sides;
      const auto &inner = points[ring], &outer = points[ring + 1];
      if (ring % 2) {
        ground(inner[side], outer[side], outer[next]);
        ground(inner[side], outer[next], inner[next]);
      } else {
        ground(inner[side], outer[side], inner[next]);
        ground(inner[next], outer[side], outer[next]);
      }
    }
}

void Sculptor::Shape() {
  using Form = ModelPart::Form;
  const bool isLong = _part.Kind == Form::Tube || _part.Kind == Form::Lathe || _part.Kind == Form::Plate;
  if (IsTiny() && !isLong) return;
  switch (_part.Kind) {
    case Form::Box:
      return Box();
    case Form::Cylinder:
      return Drum(1);
    case Form::Cone:
      return Drum(_part.Top);
    case Form::Ball:
      return Ball(false);
    case Form::Lathe:
      return Turned(_part.Profile, Sides(2 * Widest(_part.Profile)), {_part.Size.x, _part.Size.z});
    case Form::Rock:
      return Ball(true);
    case Form::Palm:
      return Palm();
    case Form::Tube:
      return Tube(_part.Path, _part.Size.x / 2, _part.Size.x / 2, Sides(_part.Size.x), _part.Color);
    case Form::Plate:
      return Plate();
    case Form::Island:
      return Island();
  }
}

}  // namespace

void AddShape(const ModelPart& part, Lod lod, std::vector<Mesh::Vertex>& vertices) {
  Sculptor(part, lod, vertices).Shape();
}

}  // namespace engine
