#include "engine/graphics/Sky.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/constants.hpp>
#include <span>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/Shapes.hpp"

namespace engine {
namespace {

const char* const kAirVertex = R"(
layout(location = 0) in vec2 corner;
out vec3 tone;

void main() {
  tone = Finish(Air(normalize(Ahead.xyz + corner.x * Right.xyz + corner.y * Up.xyz)));
  gl_Position = vec4(corner, 1.0, 1.0);
}
)";

// A little noise hides the steps between colours.
const char* const kAirFragment = R"(
in vec3 tone;
out vec4 color;

void main() {
  float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  color = vec4(tone + (grain - 0.5) / 255.0, 1.0);
}
)";

// The sun or the moon in its halo. Both fade in the haze over the horizon, and stay round at the edges of the
// screen.
const char* const kDiscVertex = R"(
layout(location = 0) in vec2 corner;
uniform vec4 Way;  // w: its size
uniform float Scale;
out vec2 place;
out float clear;

void main() {
  vec3 middle = Way.xyz / max(dot(Way.xyz, Ahead.xyz), 0.1);
  vec3 way = middle + Way.w * 7.0 * (corner.x * normalize(Right.xyz) + corner.y * normalize(Up.xyz));
  place = corner * 7.0;
  clear = smoothstep(-0.02, 0.05, normalize(way).y);
  gl_Position = ToClip * vec4(Eye.xyz + Scale * 1000.0 * normalize(way), 1.0);
}
)";

const char* const kDiscFragment = R"(
in vec2 place;
in float clear;
uniform vec4 Tone;  // w: how strong its halo is
out vec4 color;

void main() {
  float far = length(place), halo = max(1.0 - far / 7.0, 0.0);
  color = vec4(Tone.rgb, clear * max(1.0 - smoothstep(0.96, 1.04, far), Tone.w * halo * halo * halo));
}
)";

// Clouds move with the camera, and are drawn nearer and smaller so that they fit before its far plane.
const char* const kCloudVertex = R"(
layout(location = 0) in vec3 corner;
layout(location = 1) in vec4 cornerNormal;
layout(location = 2) in vec4 middle;  // of its cloud; w: how cloudy it has to be for this one
uniform float Scale;
uniform vec2 Drift;  // cosine and sine of how far all have turned
out vec3 tone;

void main() {
  float grown = smoothstep(0.0, 0.12, SkyHorizon.w - middle.w);
  mat2 drift = mat2(Drift.x, Drift.y, -Drift.y, Drift.x);
  vec3 place = middle.xyz + (corner - middle.xyz) * grown;
  vec3 normal = cornerNormal.xyz * 2.0 - 1.0;
  place.xz = drift * place.xz;
  normal.xz = drift * normal.xz;

  vec3 way = normalize(place);
  vec3 shade = SkyLight.rgb * 0.75 + SideLight.rgb * 0.35;
  vec3 light = shade + KeyLight.rgb * (0.42 + 0.45 * max(dot(normal, KeyWay.xyz), 0.0)) * 0.8;
  light *= mix(0.86, 1.0, smoothstep(-0.8, 0.6, normal.y)) * mix(1.0, 0.72, smoothstep(0.7, 1.0, SkyHorizon.w));
  tone = mix(light * 1.15, Air(way), mix(0.75, 0.35, smoothstep(0.03, 0.3, way.y)));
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
uniform float Scale, Size;
out float bright;

void main() {
  float twinkle = 0.8 + 0.2 * sin(Eye.w * 2.0 + star.w * 900.0);
  bright = star.w * twinkle * SkyTop.w * smoothstep(0.02, 0.25, star.y);
  gl_PointSize = Size * (1.2 + 2.6 * star.w * star.w);
  gl_Position = ToClip * vec4(Eye.xyz + star.xyz * Scale * 1000.0, 1.0);
}
)";

const char* const kStarFragment = R"(
in float bright;
out vec4 color;
void main() { color = vec4(0.9, 0.95, 1.0, bright); }
)";

constexpr int kSheet = 32;   // rows of the grid that colours the air
constexpr int kAcross = 16;  // cells in each row; the air changes less sideways

struct CloudBall {
  glm::vec3 place;
  std::uint32_t normal;
  glm::vec4 middle;
};

constexpr int kClouds = 26;

/// How cloudy it has to be for this cloud to appear, from 0 to 1. Each needs more than those before it.
float Needed(int cloud) { return (static_cast<float>(cloud) + 0.5f) / kClouds * 0.9f; }

/// Makes the clouds: heaps of flattened balls, in a ring around the camera.
std::vector<CloudBall> HeapClouds(std::vector<MeshChunk>& each) {
  Random random(11);
  std::vector<CloudBall> puffs;
  for (int cloud = 0; cloud < kClouds; ++cloud) {
    const float angle =
        glm::two_pi<float>() * (static_cast<float>(cloud) * 0.618f + random.Float(-0.03f, 0.03f));
    const float far = random.Float(480, 860), size = random.Float(28, 62);
    const glm::vec3 middle(std::sin(angle) * far, random.Float(90, 250), std::cos(angle) * far);
    const glm::vec3 along(std::cos(angle), 0, -std::sin(angle));
    const int balls = random.Int(4, 8);
    std::vector<Mesh::Vertex> vertices;
    for (int ball = 0; ball < balls; ++ball) {
      const float part = 2 * (static_cast<float>(ball) + 0.5f) / static_cast<float>(balls) - 1;
      const float across = size * (1.15f - 0.75f * part * part) * random.Float(0.75f, 1.15f);
      ModelPart shape;
      shape.Kind = ModelPart::Form::Rock;
      shape.Rough = 0.12f;
      shape.Seed = cloud * 10 + ball;
      shape.Size = {across * 1.25f, across * 0.8f, across * 1.1f};
      shape.At = middle + along * part * size * 1.3f + glm::vec3(0, across * 0.2f, random.Float(-8, 8));
      AddShape(shape, Lod::Fine, vertices);
    }
    const glm::vec4 root(middle, Needed(cloud));
    const int first = static_cast<int>(puffs.size());
    for (const Mesh::Vertex& vertex : vertices) {
      const bool isBelow = vertex.position.y < middle.y;  // clouds have a flat underside
      const glm::vec3 normal = isBelow ? glm::vec3(0, -1, 0) : vertex.normal;
      puffs.push_back({{vertex.position.x, std::max(vertex.position.y, middle.y), vertex.position.z},
                       PackBytes(glm::vec4(normal * 0.5f + 0.5f, 0)),
                       root});
    }
    each.push_back({{middle, glm::vec3(size * 2.4f)}, first, static_cast<int>(puffs.size()) - first});
  }
  return puffs;
}

std::vector<glm::vec4> ScatterStars() {
  Random random(5);
  std::vector<glm::vec4> stars;
  while (stars.size() < 900) {
    const glm::vec3 at(random.Float(-1, 1), random.Float(0, 1), random.Float(-1, 1));
    const float far = glm::length(at), bright = random.Float(0.25f, 1);
    if (far > 0.1f && far < 1) stars.push_back({at / far, bright * bright});
  }
  return stars;
}

/// A grid over the whole screen, the lowest row first, fine enough for the air's colours to change smoothly.
std::vector<glm::vec2> SheetCorners() {
  std::vector<glm::vec2> corners;
  const auto corner = [&](int x, int y) { return 2.f * glm::vec2(x, y) / glm::vec2(kAcross, kSheet) - 1.f; };
  for (int y = 0; y < kSheet; ++y)
    for (int x = 0; x < kAcross; ++x)
      corners.insert(corners.end(), {corner(x, y), corner(x, y + 1), corner(x + 1, y), corner(x + 1, y),
                                     corner(x, y + 1), corner(x + 1, y + 1)});
  return corners;
}

/// How many of the lowest rows the sea hides, which reaches `far` metres ahead.
int RowsBehindSea(const ViewUniforms& seen, float far) {
  if (seen.isUnderWater) return 0;
  constexpr float kWave = 1;
  const float end = (seen.sea.w - kWave - seen.eye.y) / far;
  const auto highest = [&](int edge) {
    return seen.ahead.y + (2.f * edge / kSheet - 1) * seen.up.y + std::abs(seen.right.y);
  };
  int rows = 0;
  while (rows < kSheet && std::max(highest(rows), highest(rows + 1)) < end) ++rows;
  return rows;
}

std::vector<glm::vec2> SkyDisc(int sides) {
  const auto corner = [&](int side) {
    const float angle = glm::two_pi<float>() * static_cast<float>(side) / static_cast<float>(sides);
    return glm::vec2(std::sin(angle), std::cos(angle));
  };
  std::vector<glm::vec2> corners;
  for (int side = 0; side < sides; ++side)
    corners.insert(corners.end(), {glm::vec2(0), corner(side), corner(side + 1)});
  return corners;
}

std::string WithViewUniforms(const char* text) { return std::string(kViewUniforms) + text; }

}  // namespace

Sky::Sky()
    : _air(WithViewUniforms(kAirVertex), kAirFragment),
      _disc(WithViewUniforms(kDiscVertex), kDiscFragment),
      _puffs(WithViewUniforms(kCloudVertex), WithViewUniforms(kCloudFragment)),
      _sparks(WithViewUniforms(kStarVertex), kStarFragment),
      _sheet({VertexBuffer::Field::Vec2}),
      _round({VertexBuffer::Field::Vec2}),
      _clouds({VertexBuffer::Field::Vec3, VertexBuffer::Field::Bytes4, VertexBuffer::Field::Vec4}),
      _stars({VertexBuffer::Field::Vec4}) {
  _sheet.Fill(SheetCorners());
  _round.Fill(SkyDisc(24));
  _clouds.Fill(HeapClouds(_each));
  _stars.Fill(ScatterStars());
}

void Sky::Draw(const ViewUniforms& seen, float far, bool hasSea, float stars) const {
  const float scale = far * 0.98f / 1000;
  if (seen.skyHorizon.w > 0) {
    _puffs.Use();
    _puffs.Set("Scale", scale);
    const double turn = 0.0012 * clock::Game();
    const glm::vec2 drift(std::cos(turn), std::sin(turn));
    _puffs.Set("Drift", drift);
    int count = 0;
    while (count < kClouds && Needed(count) < seen.skyHorizon.w) ++count;
    DrawSeen(_clouds, std::span(_each).first(count), Frustum(seen.toClip), [&](const MeshChunk& cloud) {
      const glm::vec3& at = cloud.box.center;
      const glm::vec3 turned(drift.x * at.x - drift.y * at.z, at.y, drift.y * at.x + drift.x * at.z);
      return Box{glm::vec3(seen.eye) + turned * scale, cloud.box.half * scale};
    });
  }
  glDepthMask(GL_FALSE);
  _air.Use();
  const int hidden = hasSea ? RowsBehindSea(seen, far) * _sheet.Count() / kSheet : 0;
  _sheet.Draw(hidden, _sheet.Count() - hidden);
  _disc.Use();
  _disc.Set("Scale", scale);
  const auto disc = [&](const glm::vec4& way, float size, const glm::vec4& tone) {
    if (way.w <= 0 || glm::dot(glm::vec3(way), glm::vec3(seen.ahead)) < 0.1f) return;
    _disc.Set("Way", glm::vec4(glm::vec3(way), size));
    _disc.Set("Tone", tone);
    _round.Draw();
  };
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
  const glm::vec3 sun = glm::sqrt(glm::vec3(seen.sunGlow));  // paler than the air around it
  disc(seen.sunWay, 0.028f, {glm::mix(sun, glm::vec3(1, 0.985f, 0.93f), 0.95f), 0.45f});
  disc(seen.moonWay, 0.026f, {0.92f, 0.95f, 1, 0.16f});
  if (seen.skyTop.w > 0) {
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
    glEnable(GL_PROGRAM_POINT_SIZE);
    _sparks.Use();
    _sparks.Set("Scale", scale);
    _sparks.Set("Size", stars);
    _stars.Draw(VertexBuffer::Shape::Points);
  }
  glDisable(GL_BLEND);
  glDepthMask(GL_TRUE);
}

}  // namespace engine
