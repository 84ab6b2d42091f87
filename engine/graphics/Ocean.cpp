#include "engine/graphics/Ocean.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <glm/gtc/matrix_transform.hpp>
#include <numbers>
#include <span>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/graphics/StaticBatches.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

constexpr float kCell = 0.3f;  // metres; width of the smallest cells
constexpr int kCells = 24;     // cells across each ring; twice as wide as in the ring inside it
constexpr int kRings = 9;      // the outermost ring reaches twice as far, as there is nothing but haze
constexpr int kCorners = 6;    // of a cell's two triangles
constexpr int kSide = 8;       // chunks across a ring; near things a chunk's cells may get different shaders
constexpr float kShores = 40;  // metres from the middle of the shores' map to its edge
constexpr float kPixel = 2 * kShores / 256;  // metres; one pixel of that map
constexpr float kStanding = 0.05f;  // metres above the water; things that begin higher don't touch it
constexpr float kClear = 5;         // metres of water that still show what is below
constexpr float kSteep = 3;         // times the height of the eye; farther away water only mirrors

/// Waves that run through each other: heading, length in parts of `Water::Length`, height, speed.
struct Roll {
  glm::vec2 heading;
  float length, height, speed;
};
constexpr std::array<Roll, 4> kRolls{{{{0.8f, 0.6f}, 1, 0.42f, 1},
                                      {{-0.5f, 0.87f}, 0.62f, 0.28f, 1.3f},
                                      {{0.95f, -0.31f}, 0.41f, 0.18f, 1.6f},
                                      {{-0.2f, -0.98f}, 0.3f, 0.12f, 2}}};

// Each triangle has one colour of its own, found at its middle; air, shadows and foam lie over it smoothly.
const char* const kSeaVertex = R"(
layout(location = 0) in vec2 corner;
layout(location = 1) in vec2 aside;  // a corner on a coarser edge lies halfway between its neighbours
layout(location = 2) in vec2 middle;
uniform vec4 Rolls[4];  // the way of one turn, height and phase
uniform vec2 Calm;      // where waves begin to flatten, one part of that length
uniform vec3 Map;       // the middle of the shores' map, and one part of its width
uniform vec4 Shallow, Deep;
uniform float Glint;
flat out vec4 tone, glow;  // w: how much covers what lies below, and how white the edge of foam is
out vec4 haze;
out vec3 shadowAt;
flat out vec3 closer;
out vec2 shoreAt;
out vec3 open;  // the whole colour, where nothing shades it, stands in it or lies below

float Height(vec2 at) {
  float height = 0.0;
  for (int i = 0; i < 4; ++i) height += Rolls[i].z * sin(dot(Rolls[i].xy, at) - Rolls[i].w);
  return height;
}

void main() {
  vec3 slope = vec3(0.0, 1.0, 0.0);
  float crest = 0.0;
  for (int i = 0; i < 4; ++i) {
    float turn = dot(Rolls[i].xy, middle) - Rolls[i].w;
    slope.xz -= Rolls[i].xy * Rolls[i].z * cos(turn) * (i < 2 ? 1.0 : 1.5);
    crest += Rolls[i].z * sin(turn);
  }
  // Ripples catch the light near by; farther off they would only flicker.
  vec2 ripple = vec2(dot(middle, vec2(4.3, 2.1)) - 2.3 * Eye.w, dot(middle, vec2(-2.6, 5.1)) - 2.9 * Eye.w);
  slope.xz += vec2(0.1, 0.08) * cos(ripple) / (1.0 + 0.05 * distance(middle, Eye.xz));
  float far = distance(corner, Eye.xz), calm = clamp(1.0 - (far - Calm.x) * Calm.y, 0.0, 1.0);
  vec3 place = vec3(corner.x, Sea.w + calm * 0.5 * (Height(corner - aside) + Height(corner + aside)), corner.y);
  vec3 normal = normalize(slope * vec3(calm, 1.0, calm)) * (Eye.y < Sea.w ? -1.0 : 1.0);

  vec3 sight = normalize(vec3(middle.x, Sea.w, middle.y) - Eye.xyz);
  float along = -dot(sight, normal), bent = 1.0 - clamp(along, 0.0, 1.0);
  float mirror = 0.03 + 0.62 * bent * bent * bent * bent * bent;
  vec3 back = sight + 2.0 * along * normal;
  back.y = abs(back.y);
  float high = clamp(0.5 + crest * 2.2, 0.0, 1.0);
  vec3 water = mix(Deep.rgb, Shallow.rgb, 0.2 + 0.45 * high * high);
  float glint = max(dot(back, KeyWay.xyz), 0.0);
  for (int i = 0; i < 7; ++i) glint *= glint;
  glint *= smoothstep(0.5, 5.0, distance(middle, Eye.xz));  // close by it would be a white sheet
  tone.rgb = water * (SkyLight.rgb + KeyLight.rgb * 0.2) * (1.0 - mirror) + Air(back) * mirror;
  glow.rgb = KeyLight.rgb * (water * (0.2 + 0.6 * max(dot(normal, KeyWay.xyz), 0.0)) + 1.8 * Glint * glint);
  tone.w = mix(0.55, 1.0, min(bent * 1.4, 1.0));
  glow.w = (normal.x + normal.z) * 0.5;

  haze.w = max(Fog(place), smoothstep(250.0, 900.0, far));
  vec3 way = place - Eye.xyz;
  haze.rgb = Air(normalize(vec3(way.x, 0.0, way.z))) * haze.w;
  shadowAt = (ToShadow * vec4(place, 1.0)).xyz * 0.5;
  closer = Closer.xyz;
  shoreAt = (corner - Map.xy) * Map.z + 0.5;
  vec3 light = (tone.rgb + glow.rgb) * (1.0 - haze.w) + haze.rgb;
  open = mix(sqrt(Sea.rgb), Finish(light), max(tone.w, haze.w));
  gl_Position = ToClip * vec4(place, 1.0);
}
)";

const char* const kSeaFragment = R"(
flat in vec4 tone, glow;
flat in vec3 closer;
in vec4 haze;
in vec3 shadowAt;
in vec2 shoreAt;
uniform sampler2D Shores;
uniform sampler2DShadow Shadows;
uniform vec4 Foam;
out vec4 color;

void main() {
#ifdef SHADED
  float sun = Sunlit(Shadows, shadowAt, closer);
#else
  const float sun = 1.0;
#endif
  vec3 light = tone.rgb + glow.rgb * sun;
#ifdef LAPPING
  vec3 shore = texture(Shores, shoreAt).rgb;  // its depth, how near things are that it laps at, how far apart
  float foam = smoothstep(0.2, 0.26, shore.g + glow.w * 0.7) * shore.b * Foam.a;
  light = mix(light, Foam.rgb * (SkyLight.rgb + KeyLight.rgb * 0.6 * sun), foam);
  color = vec4(Finish(light * (1.0 - haze.w) + haze.rgb), max(max(tone.w * shore.r, foam), haze.w));
#else
  color = vec4(mix(sqrt(Sea.rgb), Finish(light * (1.0 - haze.w) + haze.rgb), max(tone.w, haze.w)), 1.0);
#endif
}
)";

const char* const kOpenSeaFragment = R"(
in vec3 open;
out vec4 color;

void main() { color = vec4(open, 1.0); }
)";

const char* const kSeaSoften = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

void main() {
  vec2 sum = vec2(0.0);
  for (int z = -1; z <= 1; ++z)
    for (int x = -1; x <= 1; ++x) {
      float depth = texture(Drawn, place + vec2(x, z) * 1.4 / 256.0).r;
      sum += vec2(depth, 1.0 - step(0.03, depth)) * float((2 - abs(x)) * (2 - abs(z))) / 16.0;
    }
  vec2 edge = 1.0 - smoothstep(0.4, 0.5, abs(place - 0.5));
  vec2 shore = mix(vec2(1.0, 0.0), vec2(sqrt(sum.x), sum.y), edge.x * edge.y);
  color = vec4(0.3 + 0.7 * shore.x, shore.y, 1.0 - smoothstep(0.5, 0.75, shore.y), 1.0);
}
)";

glm::vec4 Square(const Color& color) {
  return {color.r * color.r, color.g * color.g, color.b * color.b, color.a};
}

/// For each roll: its heading, scaled to radians per metre, its height and its present phase.
std::array<glm::vec4, 4> RollsOf(const Water& water) {
  std::array<glm::vec4, 4> rolls;
  for (size_t i = 0; i < rolls.size(); ++i) {
    const Roll& roll = kRolls[i];
    const float turns = 6.2831853f / (std::max(0.1f, water.Length) * roll.length);
    const double phase = std::sqrt(9.81f * turns) * water.Speed * 0.45f * clock::Game();
    rolls[i] = {roll.heading * turns, roll.height * water.Waves, std::fmod(phase, 2 * std::numbers::pi)};
  }
  return rolls;
}

/// The position of a point of the net, a little beside its place in the grid, so that the triangles differ.
/// The shift is the same for all cells that share the point.
glm::vec2 Shaken(const glm::ivec2& at, int cell) {
  std::uint32_t mixed =
      static_cast<std::uint32_t>(at.x) * 73856093u ^ static_cast<std::uint32_t>(at.y) * 19349663u;
  mixed = (mixed ^ mixed >> 15) * 2654435761u;
  const glm::vec2 shift(mixed >> 8 & 255, mixed >> 16 & 255);
  return kCell * (glm::vec2(at) + (shift / 255.f - 0.5f) * 0.55f * static_cast<float>(cell));
}

/// A box as it lies on the shadow map, which goes from -1 to 1.
Box OnShadows(const glm::mat4& toShadow, const Box& box) {
  const glm::mat3 turn(toShadow);
  const glm::vec3 half =
      glm::abs(turn[0]) * box.half.x + glm::abs(turn[1]) * box.half.y + glm::abs(turn[2]) * box.half.z;
  return {glm::vec3(toShadow * glm::vec4(box.center, 1)), half};
}

/// Whether two boxes overlap along both axes. The third one doesn't matter.
bool Meet(const Box& one, const Box& other, int axis, int otherAxis) {
  const glm::vec3 away = glm::abs(one.center - other.center) - one.half - other.half;
  return away[axis] < 0 && away[otherAxis] < 0;
}

/// The boxes of things that stand in the sea or cast shadows on it.
struct Things {
  std::vector<Box> within;   // things in the water, with the foam around them
  std::vector<Box> shadows;  // on the shadow map

  /// Takes those of `all` that matter to a part of the sea, which lies at `place` in the world and at
  /// `shaded` on the shadow map.
  void Choose(const Things& all, const Box& place, const Box& shaded) {
    const auto choose = [](const std::vector<Box>& from, std::vector<Box>& to, const Box& at, int axis) {
      to.clear();
      for (const Box& thing : from)
        if (Meet(thing, at, 0, axis)) to.push_back(thing);
    };
    choose(all.within, within, place, 2);
    choose(all.shadows, shadows, shaded, 1);
  }
  bool Touch(const Box& place) const {
    return std::ranges::any_of(within, [&](const Box& thing) { return Meet(thing, place, 0, 2); });
  }
  bool Shade(const Box& shaded) const {
    return std::ranges::any_of(shadows, [&](const Box& shadow) { return Meet(shadow, shaded, 0, 1); });
  }
};

/// Whether the camera looks down on `place` steeply enough to see into the water.
bool IsClear(const Box& place, const glm::vec3& eye, float level) {
  return DistanceTo(place, {eye.x, place.center.y, eye.z}) < kSteep * (eye.y - level);
}

/// Widens the box of a thing under water by the part of the surface through which it is seen.
Box Surfaced(Box box, const glm::vec3& eye, float level) {
  const float high = eye.y - level, deep = std::min(level - box.Min().y, kClear);
  if (high <= 0 || deep <= 0) return box;
  const float part = high / (high + deep);
  const glm::vec3 low = box.Min(), top = box.Max();
  const glm::vec3 from = glm::mix(eye, low, part), to = glm::mix(eye, top, part);
  if (!IsClear({(from + to) * 0.5f, (to - from) * 0.5f}, eye, level)) return box;
  const glm::vec3 least = glm::min(low, from), most = glm::max(top, to);
  return {(least + most) * 0.5f, (most - least) * 0.5f};
}

Things ThingsAround(const Water& water, const ViewUniforms& seen, const Box& shores) {
  Things things;
  const float level = water.Owner().Position().y;
  const auto add = [&](Box box, bool shades, float moved) {
    box.half += moved;  // the thing may have moved so far since the maps were drawn
    const Box shadow = OnShadows(seen.toShadow, box);
    if (shades && Meet(shadow, {glm::vec3(0), glm::vec3(1)}, 0, 1)) things.shadows.push_back(shadow);
    if (box.Min().y > level + kStanding || box.Max().y < level - kClear) return;
    box = Surfaced(box, seen.eye, level);
    box.half += 2.1f * kPixel;  // the thing is so much wider on the softened map
    if (Meet(box, shores, 0, 2) || IsClear(box, seen.eye, level)) things.within.push_back(box);
  };
  for (const auto& batch : TheStaticBatches().All()) add(batch->Bounds(), seen.hasShadows, 0.1f);
  for (const Model* model : TheRenderScene().models)
    if (!model->Batch() && model->GetMesh())
      add(model->Bounds(), seen.hasShadows && model->CastsShadow(), 0.3f);
  return things;
}

ShaderProgram SeaProgram(const char* kind) {
  const std::string first = std::string(kind) + kViewUniforms;
  return {first + kSeaVertex, first + kSeaFragment};
}

}  // namespace

Ocean::Ocean()
    : _open(std::string(kViewUniforms) + kSeaVertex, kOpenSeaFragment),
      _shaded(SeaProgram("#define SHADED\n")),
      _lapping(SeaProgram("#define LAPPING\n")),
      _both(SeaProgram("#define SHADED\n#define LAPPING\n")),
      _soften(kSeaSoften),
      _net({VertexBuffer::Field::Vec2, VertexBuffer::Field::Vec2, VertexBuffer::Field::Vec2}),
      _depth({256, 256}),
      _shores({256, 256}) {}

float Ocean::Wave(const Water& water, const glm::vec2& at) {
  float height = 0;
  for (const glm::vec4& roll : RollsOf(water))
    height += roll.z * std::sin(glm::dot(glm::vec2(roll), at) - roll.w);
  return height;
}

void Ocean::LayNet(const glm::ivec2& middle) {
  struct Corner {
    glm::vec2 at, aside, middle;
  };
  std::vector<Corner> corners;
  _chunks.clear();
  _cells.clear();
  const auto chunk = [&](size_t first) {
    glm::vec2 low(INFINITY), high(-INFINITY);
    for (const Corner& each : std::span(corners).subspan(first)) {
      low = glm::min(low, each.at);
      high = glm::max(high, each.at);
    }
    const glm::vec2 center = (low + high) * 0.5f, half = (high - low) * 0.5f;
    return MeshChunk{{{center.x, 0, center.y}, {half.x, 0, half.y}},
                     static_cast<int>(first),
                     static_cast<int>(corners.size() - first)};
  };
  const auto triangle = [&](Corner a, Corner b, Corner c) {
    a.middle = b.middle = c.middle = (a.at + b.at + c.at) / 3.f;
    corners.insert(corners.end(), {a, b, c});
  };
  glm::ivec2 innerFrom(0), innerTo(0);  // what the inner rings cover, in units of the smallest cells
  for (int ring = 0; ring < kRings; ++ring) {
    const int cell = 1 << ring, coarse = cell * 2;
    const glm::ivec2 center =
        glm::ivec2(glm::floor(glm::vec2(middle) / static_cast<float>(coarse) + 0.5f)) * coarse;
    const glm::ivec2 from = center - kCells / 2 * cell, to = center + kCells / 2 * cell;
    const auto touchesInner = [&](const glm::ivec2& at) {
      return ring && glm::all(glm::greaterThanEqual(at, innerFrom)) &&
             glm::all(glm::lessThanEqual(at, innerTo));
    };
    const auto shaken = [&](const glm::ivec2& at) {
      const glm::vec2 place = Shaken(at, touchesInner(at) ? cell / 2 : cell);
      const bool isEnd = glm::any(glm::equal(at, from)) || glm::any(glm::equal(at, to));
      return isEnd && ring == kRings - 1 ? 2.f * place - kCell * glm::vec2(center) : place;
    };
    const auto corner = [&](int x, int z) {
      glm::ivec2 step(0);
      if ((x == from.x || x == to.x) && z % coarse) step = {0, cell};
      if ((z == from.y || z == to.y) && x % coarse) step = {cell, 0};
      const glm::vec2 one = shaken(glm::ivec2(x, z) - step), other = shaken(glm::ivec2(x, z) + step);
      return Corner{(one + other) * 0.5f, (other - one) * 0.5f, {}};
    };
    constexpr int kAcross = kCells / kSide;
    for (int at = 0; at < kSide * kSide; ++at) {
      const glm::ivec2 blockFrom = from + glm::ivec2(at % kSide, at / kSide) * kAcross * cell;
      const size_t first = corners.size();
      for (int cells = 0; cells < kAcross * kAcross; ++cells) {
        const int x = blockFrom.x + cells % kAcross * cell, z = blockFrom.y + cells / kAcross * cell;
        if (ring && x >= innerFrom.x && x < innerTo.x && z >= innerFrom.y && z < innerTo.y) continue;
        const Corner a = corner(x, z), b = corner(x + cell, z), c = corner(x + cell, z + cell),
                     d = corner(x, z + cell);
        const bool turned = (x / cell + z / cell) % 2;
        triangle(a, turned ? c : d, b);
        triangle(turned ? a : b, d, c);
        _cells.push_back(chunk(corners.size() - kCorners));
      }
      if (corners.size() > first) _chunks.push_back(chunk(first));  // else inner rings cover it
    }
    innerFrom = from;
    innerTo = to;
  }
  _net.Fill(corners);
  _middle = middle;
}

/// Draws from above how deep the water is over everything in it. Things that stand out of the water count as
/// reaching its surface.
void Ocean::MapShores(const ViewUniforms& seen, LayerMask layers, bool isDue) {
  const glm::vec2 ahead =
      glm::vec2(seen.eye.x, seen.eye.z) + glm::vec2(seen.ahead.x, seen.ahead.z) * kShores * 0.7f;
  const glm::vec3 map(glm::floor(ahead / kPixel) * kPixel, seen.sea.w);
  if (!isDue && _layers.bits == layers.bits && glm::distance(map, _map) < 2) return;
  _map = map;
  _layers = layers;
  const glm::mat4 down =
      glm::lookAtLH(glm::vec3(map.x, map.z, map.y), glm::vec3(map.x, map.z - 1, map.y), glm::vec3(0, 0, 1));
  const glm::mat4 view = glm::orthoLH_NO(-kShores, kShores, -kShores, kShores, -kStanding, kClear) * down;
  _solid.GatherDepth(view, layers);
  _depth.Use();
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_CLAMP);
  _solid.DrawDepth(view);
  glDisable(GL_DEPTH_CLAMP);
  _shores.Use();
  _soften.Draw(_depth.Depth());
  glEnable(GL_DEPTH_TEST);
}

void Ocean::Draw(const Water& water, const ViewUniforms& seen) {
  const glm::ivec2 middle = glm::floor(glm::vec2(seen.eye.x, seen.eye.z) / (2 * kCell)) * 2.f;
  if (middle != _middle) LayNet(middle);
  const Frustum frustum(seen.toClip);
  const float level = water.Owner().Position().y;
  const auto placed = [&](const MeshChunk& chunk) {
    Box box = chunk.box;
    box.center.y = level;
    box.half.y = water.Waves;
    return box;
  };
  const Things things = ThingsAround(water, seen, {{_map.x, level, _map.y}, {kShores, water.Waves, kShores}});
  Things near;
  std::vector<MeshChunk> open, shaded, lapping, both;
  for (const MeshChunk& chunk : _chunks) {
    const Box place = placed(chunk);
    if (!frustum.Sees(place)) continue;
    near.Choose(things, place, OnShadows(seen.toShadow, place));
    if (near.within.empty() && near.shadows.empty()) {
      open.push_back(chunk);
    } else if (seen.isUnderWater) {
      both.push_back(chunk);
    } else {
      for (const MeshChunk& cell :
           std::span(_cells).subspan(chunk.first / kCorners, chunk.count / kCorners)) {
        const Box there = placed(cell);
        const bool isShaded = near.Shade(OnShadows(seen.toShadow, there));
        (near.Touch(there) ? isShaded ? both : lapping : isShaded ? shaded : open).push_back(cell);
      }
    }
  }

  const auto draw = [&](const ShaderProgram& program, const std::vector<MeshChunk>& chunks) {
    if (chunks.empty()) return;
    program.Use();
    program.Set("Shadows", 1);
    program.Set("Rolls", RollsOf(water));
    program.Set("Calm", glm::vec2(60, 1 / 140.f));
    program.Set("Shallow", seen.shallow);
    program.Set("Deep", seen.deep);
    program.Set("Glint", TheEnvironment().Glint);
    program.Set("Foam", Square(water.Foam));
    program.Set("Shores", 0);
    program.Set("Map", glm::vec3(_map.x, _map.y, 1 / (2 * kShores)));
    DrawSeen(_net, chunks, frustum, placed);
  };
  if (seen.isUnderWater) glDisable(GL_CULL_FACE);
  draw(_open, open);
  draw(_shaded, shaded);
  _shores.Color()->Use();
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  draw(_lapping, lapping);
  draw(_both, both);
  glDisable(GL_BLEND);
  glEnable(GL_CULL_FACE);
}

float Water::HeightAt(const glm::vec3& point) const {
  return Owner().Position().y + Ocean::Wave(*this, {point.x, point.z});
}

}  // namespace engine
