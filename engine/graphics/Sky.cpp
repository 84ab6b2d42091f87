#include "engine/graphics/Sky.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/constants.hpp>

#include "engine/base/Random.hpp"
#include "engine/graphics/Shapes.hpp"

namespace engine {
namespace {

const char* const kAirVertex = R"(
layout(location = 0) in vec2 corner;
out vec3 way;

void main() {
  way = Ahead.xyz + corner.x * Right.xyz + corner.y * Up.xyz;
  gl_Position = vec4(corner, 1.0, 1.0);
}
)";

const char* const kAirFragment = R"(
in vec3 way;
out vec4 color;

void main() {
  vec3 to = normalize(way);
  vec3 light = Air(to);
  light = mix(light, vec3(1.0, 0.96, 0.86), smoothstep(0.99955, 0.9997, dot(to, SunWay.xyz)) * SunWay.w);
  light = mix(light, vec3(0.86, 0.91, 1.0), smoothstep(0.9996, 0.99972, dot(to, MoonWay.xyz)) * MoonWay.w);
  float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  color = vec4(Finish(light) + (grain - 0.5) / 255.0, 1.0);
}
)";

// Clouds stand around the camera wherever it goes, drawn in towards it so that they fit before its far end.
const char* const kCloudVertex = R"(
layout(location = 0) in vec3 corner;
layout(location = 1) in vec4 cornerNormal;
layout(location = 2) in vec4 middle;  // of its cloud; w: how cloudy it has to be for this one
uniform float Scale;
out vec3 tone;

void main() {
  float grown = smoothstep(0.0, 0.12, SkyHorizon.w - middle.w);
  float turn = Eye.w * 0.0012;
  mat2 drift = mat2(cos(turn), sin(turn), -sin(turn), cos(turn));
  vec3 place = middle.xyz + (corner - middle.xyz) * grown;
  vec3 normal = cornerNormal.xyz * 2.0 - 1.0;
  place.xz = drift * place.xz;
  normal.xz = drift * normal.xz;

  vec3 way = normalize(place);
  vec3 shade = SkyLight.rgb * 0.75 + SideLight.rgb * 0.35;
  vec3 light = shade + KeyLight.rgb * (0.42 + 0.45 * max(dot(normal, KeyWay.xyz), 0.0)) * 0.8;
  light *= mix(0.86, 1.0, smoothstep(-0.8, 0.6, normal.y)) * mix(1.0, 0.72, smoothstep(0.7, 1.0, SkyHorizon.w));
  tone = mix(light, Air(way), mix(0.72, 0.25, smoothstep(0.03, 0.3, way.y)));
  gl_Position = ToClip * vec4(Eye.xyz + place * Scale, 1.0);
}
)";

const char* const kCloudFragment = R"(
in vec3 tone;
out vec4 color;
void main() { color = vec4(Finish(tone), 1.0); }
)";

const char* const kStarVertex = R"(
layout(location = 0) in vec4 star;  // w: how bright
uniform float Scale;
out float bright;

void main() {
  float twinkle = 0.8 + 0.2 * sin(Eye.w * 2.0 + star.w * 900.0);
  bright = star.w * twinkle * SkyTop.w * smoothstep(0.02, 0.25, star.y);
  gl_PointSize = 1.0 + 1.6 * star.w;
  gl_Position = ToClip * vec4(Eye.xyz + star.xyz * Scale * 1000.0, 1.0);
}
)";

const char* const kStarFragment = R"(
in float bright;
out vec4 color;
void main() { color = vec4(0.9, 0.95, 1.0, bright); }
)";

struct Puff {
  glm::vec3 place;
  std::uint32_t normal;
  glm::vec4 middle;
};

/// Heaps of flattened balls, in a ring around the world.
std::vector<Puff> HeapClouds() {
  constexpr int kClouds = 26;
  Random random(11);
  std::vector<Puff> puffs;
  for (int cloud = 0; cloud < kClouds; ++cloud) {
    const float angle =
        glm::two_pi<float>() * (static_cast<float>(cloud) * 0.618f + random.Float(-0.03f, 0.03f));
    const float far = random.Float(480, 860), size = random.Float(28, 62);
    const glm::vec3 middle(std::sin(angle) * far, random.Float(90, 250), std::cos(angle) * far);
    const glm::vec3 along(std::cos(angle), 0, -std::sin(angle));
    const int balls = random.Int(4, 8);
    std::vector<Mesh::Corner> corners;
    for (int ball = 0; ball < balls; ++ball) {
      const float part = 2 * (static_cast<float>(ball) + 0.5f) / static_cast<float>(balls) - 1;
      const float across = size * (1.15f - 0.75f * part * part) * random.Float(0.75f, 1.15f);
      ModelPart shape;
      shape.Kind = ModelPart::Form::Rock;
      shape.Rough = 0.12f;
      shape.Seed = cloud * 10 + ball;
      shape.Size = {across * 1.25f, across * 0.8f, across * 1.1f};
      shape.At = middle + along * part * size * 1.3f + glm::vec3(0, across * 0.2f, random.Float(-8, 8));
      AddShape(shape, corners);
    }
    const glm::vec4 root(middle, (static_cast<float>(cloud) + 0.5f) / kClouds * 0.9f);
    for (Mesh::Corner& corner : corners) {
      corner.position.y = std::max(corner.position.y, middle.y);  // flat below
      puffs.push_back({corner.position, PackBytes(glm::vec4(corner.normal * 0.5f + 0.5f, 0)), root});
    }
  }
  return puffs;
}

std::vector<glm::vec4> ScatterStars() {
  Random random(5);
  std::vector<glm::vec4> stars;
  while (stars.size() < 500) {
    const glm::vec3 at(random.Float(-1, 1), random.Float(0, 1), random.Float(-1, 1));
    const float far = glm::length(at), bright = random.Float(0.25f, 1);
    if (far > 0.1f && far < 1) stars.push_back({at / far, bright * bright});
  }
  return stars;
}

std::string WithSurroundings(const char* text) { return std::string(kSurroundings) + text; }

}  // namespace

Sky::Sky()
    : _air(WithSurroundings(kAirVertex), WithSurroundings(kAirFragment)),
      _puffs(WithSurroundings(kCloudVertex), WithSurroundings(kCloudFragment)),
      _sparks(WithSurroundings(kStarVertex), kStarFragment),
      _sheet({Vertices::Field::Vec2}),
      _clouds({Vertices::Field::Vec3, Vertices::Field::Bytes4, Vertices::Field::Vec4}),
      _stars({Vertices::Field::Vec4}) {
  _sheet.Fill(std::vector<glm::vec2>{{-1, -1}, {-1, 3}, {3, -1}});
  _clouds.Fill(HeapClouds());
  _stars.Fill(ScatterStars());
}

void Sky::Draw(const Surroundings& seen, float far) const {
  const float scale = far * 0.98f / 1000;
  if (seen.skyHorizon.w > 0) {
    _puffs.Use();
    _puffs.Set("Scale", scale);
    _clouds.Draw();
  }
  glDepthMask(GL_FALSE);
  _air.Use();
  _sheet.Draw();
  if (seen.skyTop.w > 0) {
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
    glEnable(GL_PROGRAM_POINT_SIZE);
    _sparks.Use();
    _sparks.Set("Scale", scale);
    _stars.Draw(Vertices::Shape::Points);
    glDisable(GL_BLEND);
  }
  glDepthMask(GL_TRUE);
}

}  // namespace engine
