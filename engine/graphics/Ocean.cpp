#include "engine/graphics/Ocean.hpp"

#include <epoxy/gl.h>

#include <array>

#include "engine/graphics/Environment.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

constexpr float kCell = 1.4f;  // metres, of the smallest triangles
constexpr int kCells = 24;     // across each ring, whose cells are twice as wide as those inside it
constexpr int kRings = 7;

/// Waves that roll over each other: heading, length in parts of the water's own, height, speed.
struct Roll {
  glm::vec2 heading;
  float length, height, speed;
};
constexpr std::array<Roll, 4> kRolls{{{{0.8f, 0.6f}, 1, 0.42f, 1},
                                      {{-0.5f, 0.87f}, 0.62f, 0.28f, 1.3f},
                                      {{0.95f, -0.31f}, 0.41f, 0.18f, 1.6f},
                                      {{-0.2f, -0.98f}, 0.3f, 0.12f, 2}}};

const char* const kVertex = R"(
layout(location = 0) in vec2 corner;
layout(location = 1) in vec2 aside;  // a corner on a coarser edge lies halfway between its neighbours
uniform vec4 Rolls[4];               // the way of one turn, height and phase
uniform vec3 Sea;                    // level, where waves begin to flatten, one part of that length
out vec3 place, swell;
out float fog;

vec2 Height(vec2 at) {
  vec2 height = vec2(0.0);
  for (int i = 0; i < 4; ++i) height += vec2(1.0, i < 2 ? 0.8 : 2.6) * Rolls[i].z * sin(dot(Rolls[i].xy, at) - Rolls[i].w);
  return height;
}

void main() {
  vec2 height = (Height(corner - aside) + Height(corner + aside)) * 0.5;
  float far = distance(corner, Eye.xz);
  float calm = clamp(1.0 - (far - Sea.y) * Sea.z, 0.0, 1.0);
  place = vec3(corner.x, Sea.x + height.x * calm, corner.y);
  swell = vec3(corner.x, height.y * calm, corner.y);
  fog = max(Fog(place), smoothstep(250.0, 900.0, far));
  gl_Position = ToClip * vec4(place, 1.0);
}
)";

const char* const kFragment = R"(
in vec3 place, swell;
in float fog;
uniform sampler2D Shores;
uniform sampler2DShadow Shadows;
uniform vec4 Shallow, Deep, Foam;
uniform vec4 ShoreMap;
out vec4 color;

void main() {
  vec3 facet = cross(dFdx(swell), dFdy(swell));
  vec3 normal = normalize(facet * sign(facet.y) + vec3(0.0, 1e-9, 0.0));
  vec3 sight = normalize(place - Eye.xyz);
  float along = -dot(sight, normal);
  float bent = 1.0 - clamp(along, 0.0, 1.0);
  float mirror = 0.03 + 0.75 * bent * bent * bent * bent * bent;
  vec3 back = sight + 2.0 * along * normal;
  back.y = abs(back.y);

  float sunlit = texture(Shadows, (ToShadow * vec4(place, 1.0)).xyz * 0.5 + 0.5);
  vec3 daylight = SkyLight.rgb + KeyLight.rgb * (0.35 + 0.65 * max(dot(normal, KeyWay.xyz), 0.0)) * (0.4 + 0.6 * sunlit);
  float crest = clamp(0.45 + swell.y * 1.4, 0.0, 1.0);
  vec3 water = mix(Deep.rgb, Shallow.rgb, crest * crest * 0.55) * daylight;
  vec3 light = mix(water, Air(back), mirror);
  float glint = max(dot(back, KeyWay.xyz), 0.0);
  glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint;
  light += KeyLight.rgb * glint * 1.5 * sunlit;

  light = mix(light, Air(vec3(sight.x, 0.0, sight.z)), fog);
  color = vec4(Finish(light), 1.0);
}
)";

glm::vec4 Square(const Color& color) {
  return {color.r * color.r, color.g * color.g, color.b * color.b, color.a};
}

/// The way of one turn and the phase of a roll at a time.
std::array<glm::vec4, 4> RollsOf(const Water& water, float seconds) {
  std::array<glm::vec4, 4> rolls;
  for (size_t i = 0; i < rolls.size(); ++i) {
    const Roll& roll = kRolls[i];
    const float turns = 6.2831853f / (std::max(0.1f, water.Length) * roll.length);
    rolls[i] = {roll.heading * turns, roll.height * water.Waves,
                std::sqrt(9.81f * turns) * seconds * water.Speed * 0.45f};
  }
  return rolls;
}

/// The same corner is always aside by as much, whichever cells share it.
glm::vec2 Shaken(const glm::ivec2& at) {
  const std::uint32_t mixed =
      (static_cast<std::uint32_t>(at.x) * 73856093u ^ static_cast<std::uint32_t>(at.y) * 19349663u) *
      2654435761u;
  const glm::vec2 shift(mixed >> 8 & 255, mixed >> 16 & 255);
  return kCell * (glm::vec2(at) + (shift / 255.f - 0.5f) * 0.55f);
}

}  // namespace

Ocean::Ocean()
    : _program(std::string(kSurroundings) + kVertex, std::string(kSurroundings) + kFragment),
      _net({Vertices::Field::Vec2, Vertices::Field::Vec2}) {}

float Ocean::Wave(const Water& water, const glm::vec2& at, float seconds) {
  float height = 0;
  for (const glm::vec4& roll : RollsOf(water, seconds))
    height += roll.z * std::sin(glm::dot(glm::vec2(roll), at) - roll.w);
  return height;
}

void Ocean::LayNet(const glm::ivec2& middle) {
  struct Corner {
    glm::vec2 at, aside;
  };
  std::vector<Corner> corners;
  std::vector<std::uint32_t> order;
  glm::ivec2 innerFrom(0), innerTo(0);  // what the rings inside cover, in smallest cells
  for (int ring = 0; ring < kRings; ++ring) {
    const int cell = 1 << ring, coarse = cell * 2;
    const glm::ivec2 center =
        glm::ivec2(glm::floor(glm::vec2(middle) / static_cast<float>(coarse) + 0.5f)) * coarse;
    const glm::ivec2 from = center - kCells / 2 * cell, to = center + kCells / 2 * cell;
    const auto first = static_cast<std::uint32_t>(corners.size());
    for (int z = from.y; z <= to.y; z += cell)
      for (int x = from.x; x <= to.x; x += cell) {
        glm::ivec2 step(0);
        if ((x == from.x || x == to.x) && z % coarse) step = {0, cell};
        if ((z == from.y || z == to.y) && x % coarse) step = {cell, 0};
        const glm::vec2 one = Shaken(glm::ivec2(x, z) - step), other = Shaken(glm::ivec2(x, z) + step);
        corners.push_back({(one + other) * 0.5f, (other - one) * 0.5f});
      }
    const auto corner = [&](int x, int z) {
      return first + static_cast<std::uint32_t>(z * (kCells + 1) + x);
    };
    for (int z = 0; z < kCells; ++z)
      for (int x = 0; x < kCells; ++x) {
        const glm::ivec2 at = from + glm::ivec2(x, z) * cell;
        if (ring && at.x >= innerFrom.x && at.x < innerTo.x && at.y >= innerFrom.y && at.y < innerTo.y)
          continue;
        if ((at.x / cell + at.y / cell) % 2)
          order.insert(order.end(), {corner(x, z), corner(x + 1, z), corner(x + 1, z + 1), corner(x, z),
                                     corner(x + 1, z + 1), corner(x, z + 1)});
        else
          order.insert(order.end(), {corner(x, z), corner(x + 1, z), corner(x, z + 1), corner(x + 1, z),
                                     corner(x + 1, z + 1), corner(x, z + 1)});
      }
    innerFrom = from;
    innerTo = to;
  }
  _net.Fill(corners);
  _net.SetOrder(order);
  _middle = middle;
}

void Ocean::Draw(const Water& water, const Surroundings& seen, const Texture&) {
  const glm::ivec2 middle = glm::floor(glm::vec2(seen.eye.x, seen.eye.z) / (2 * kCell)) * 2.f;
  if (middle != _middle) LayNet(middle);
  _program.Use();
  _program.Set("Shadows", 1);
  _program.Set("Rolls", RollsOf(water, seen.eye.w));
  _program.Set("Sea", glm::vec3(water.Owner().Position().y, 60, 1 / 140.f));
  _program.Set("Shallow", Square(water.Shallow));
  _program.Set("Deep", Square(water.Deep));
  _program.Set("Foam", Square(water.Foam));
  glDisable(GL_CULL_FACE);
  _net.Draw();
  glEnable(GL_CULL_FACE);
}

float Water::HeightAt(const glm::vec3& point) const {
  return Owner().Position().y + Ocean::Wave(*this, {point.x, point.z}, Surroundings::Seconds());
}

}  // namespace engine
