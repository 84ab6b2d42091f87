#include "engine/graphics/Portrait.hpp"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Portrait)

namespace {

constexpr float kFromRight = 35, kFromAbove = 25;
constexpr float kFilled = 0.8f;  // of the picture's side
constexpr float kLong = 2;       // times as long as wide; such things are laid aslant
constexpr int kSamples = 4;      // samples along each side of a pixel
constexpr int kLightSide = 192;  // pixels of the map that tells what a light reaches
constexpr float kTouching = 0.03f;
const Color kRim{0.96f, 0.94f, 0.9f, 0.5f};
constexpr float kRimWidth = 0.012f;  // of the picture's side

using Faces = std::vector<Pose::Face>;

float Area(const Pose::Face& face) {
  const auto& [a, b, c] = face.corners;
  return glm::length(glm::cross(b - a, c - a));
}

void Add(const Model& model, const glm::mat4& view, Faces& faces) {
  const glm::mat4 place = view * model.Owner().Matrix();
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
  const auto& groups = model.GetMesh()->Groups();
  for (size_t group = 0; group < groups.size(); ++group) {
    const Material& material = *model.GetMaterials()[group];
    const bool isLit = material.Look != Look::Unlit && material.Look != Look::Glow;
    const bool isClear = material.Look == Look::Transparent || material.Look == Look::Glow;
    const std::vector<Mesh::Vertex>& vertices = groups[group].vertices;
    for (size_t i = 0; i + 2 < vertices.size(); i += 3) {
      Color color = vertices[i].color * material.GetColor();
      if (!isClear) color.a = 1;
      const auto at = [&](size_t vertex) {
        return glm::vec3(place * glm::vec4(vertices[vertex].position, 1));
      };
      faces.push_back(
          {{at(i), at(i + 1), at(i + 2)}, glm::normalize(turn * vertices[i].normal), color, isLit});
    }
  }
}

/// The covariance of the faces' corners: how far they spread in each direction.
glm::mat3 Spread(const Faces& faces) {
  glm::vec3 middle(0);
  float weight = 0;
  for (const Pose::Face& face : faces) {
    middle += (face.corners[0] + face.corners[1] + face.corners[2]) / 3.f * Area(face);
    weight += Area(face);
  }
  middle /= weight;
  glm::mat3 spread(0);
  for (const Pose::Face& face : faces)
    for (const glm::vec3& corner : face.corners)
      spread += glm::outerProduct(corner - middle, corner - middle) * (Area(face) / weight);
  return spread;
}

/// The direction in which the spread is largest, as long as the spread.
glm::vec3 Longest(const glm::mat3& spread) {
  glm::vec3 axis(0.6f, 0.7f, 0.4f);
  for (int i = 0; i < 40; ++i) axis = glm::normalize(spread * axis + axis * 1e-9f);
  return axis * glm::length(spread * axis);
}

/// The turn about the line of sight that lays a long thing from the lower left to the upper right; 0 for
/// others.
float Slant(const Faces& faces) {
  const glm::mat3 spread = Spread(faces);
  const glm::vec3 length = Longest(spread), axis = glm::normalize(length);
  const glm::vec3 width = Longest(spread - glm::outerProduct(axis, axis) * glm::length(length));
  if (glm::length(length) < kLong * kLong * glm::length(width)) return 0;
  float angle = std::atan2(axis.y, axis.x);  // a tool's working end is the upper one
  if (angle <= 0) angle += glm::pi<float>();
  return glm::quarter_pi<float>() - angle;
}

void Turn(Faces& faces, const glm::mat3& turn) {
  for (Pose::Face& face : faces) {
    for (glm::vec3& corner : face.corners) corner = turn * corner;
    face.normal = turn * face.normal;
  }
}

void Fit(Faces& faces, float half) {
  glm::vec3 low(INFINITY), high(-INFINITY);
  for (const Pose::Face& face : faces)
    for (const glm::vec3& corner : face.corners) {
      low = glm::min(low, corner);
      high = glm::max(high, corner);
    }
  const glm::vec3 middle = (low + high) / 2.f;
  const float scale = 2 * half / std::max(high.x - low.x, high.y - low.y);
  for (Pose::Face& face : faces)
    for (glm::vec3& corner : face.corners) corner = (corner - middle) * scale;
}

/// Which face is nearest at each pixel of a square, and how far away it is there.
struct FaceMap {
  struct Place {
    float depth = INFINITY;
    int face = -1;
  };
  int side;
  std::vector<Place> places = std::vector<Place>(static_cast<size_t>(side) * side);

  const Place& At(int x, int y) const { return places[static_cast<size_t>(y) * side + x]; }
  glm::vec2 ToPlace(const glm::vec3& point) const { return (glm::vec2(point) + 1.f) * (side * 0.5f); }

  void See(const std::array<glm::vec3, 3>& corners, int face) {
    const glm::vec2 a = ToPlace(corners[0]), b = ToPlace(corners[1]), c = ToPlace(corners[2]);
    const glm::vec2 ab = b - a, ac = c - a;
    const float area = ab.x * ac.y - ab.y * ac.x;
    if (std::abs(area) < 1e-9f) return;
    const auto clamp = [&](float at) { return std::clamp(static_cast<int>(at), 0, side); };
    const glm::vec2 low = glm::min(a, glm::min(b, c)), high = glm::max(a, glm::max(b, c)) + 1.f;
    for (int y = clamp(low.y); y < clamp(high.y); ++y)
      for (int x = clamp(low.x); x < clamp(high.x); ++x) {
        const glm::vec2 from = glm::vec2(x, y) + 0.5f - a;
        const float toB = (from.x * ac.y - from.y * ac.x) / area,
                    toC = (ab.x * from.y - ab.y * from.x) / area;
        if (toB < 0 || toC < 0 || toB + toC > 1) continue;
        const float depth =
            corners[0].z + toB * (corners[1].z - corners[0].z) + toC * (corners[2].z - corners[0].z);
        Place& place = places[static_cast<size_t>(y) * side + x];
        if (depth < place.depth) place = {depth, face};
      }
  }
};

/// Light from one direction, and how far it reaches until a face stops it.
struct Beam {
  glm::vec3 from;  // direction to the light, 1 long
  glm::vec3 color;
  glm::mat3 turn;
  FaceMap reached{kLightSide};

  Beam(const glm::vec3& side, const glm::vec3& light, const Faces& faces)
      : from(glm::normalize(side)), color(light) {
    const glm::vec3 right = glm::normalize(glm::cross(from, glm::vec3(0.31f, 0.2f, 0.93f)));
    turn = glm::transpose(glm::mat3(right, glm::cross(from, right), -from));
    for (const Pose::Face& face : faces)
      if (face.isLit && face.color.a == 1)
        reached.See({To(face.corners[0]), To(face.corners[1]), To(face.corners[2])}, 0);
  }

  glm::vec3 To(const glm::vec3& point) const { return turn * point * 0.55f; }

  glm::vec3 On(const glm::vec3& point, const glm::vec3& normal) const {
    const float facing = glm::dot(normal, from);
    if (facing <= 0) return glm::vec3(0);
    const glm::vec3 there = To(point + normal * kTouching);
    const glm::ivec2 place = glm::clamp(glm::ivec2(reached.ToPlace(there)), 0, kLightSide - 1);
    return reached.At(place.x, place.y).depth < there.z ? glm::vec3(0) : color * facing;
  }
};

/// A broad lamp at the upper left, and a sky.
std::vector<Beam> Lights(const Faces& faces) {
  std::vector<Beam> lights;
  const glm::vec3 lamp(-0.55f, 0.8f, -0.6f);
  const int rays = 5, skies = 18;
  for (int ray = 0; ray < rays; ++ray) {
    const float angle = glm::two_pi<float>() * static_cast<float>(ray) / rays;
    const glm::vec3 aside = glm::vec3(std::cos(angle), std::sin(angle), 0) * 0.09f;
    lights.emplace_back(lamp + aside, glm::vec3(0.7f, 0.67f, 0.62f) / static_cast<float>(rays), faces);
  }
  for (int sky = 0; sky < skies; ++sky) {  // evenly over the half sphere above and in front of the thing
    const float out = (static_cast<float>(sky) + 0.5f) / skies, angle = 2.39996f * static_cast<float>(sky);
    const float across = std::sqrt(1 - out * out);
    const glm::vec3 side(across * std::cos(angle), out * 0.8f + across * std::sin(angle) * 0.6f,
                         across * std::sin(angle) * 0.8f - out * 0.6f);
    lights.emplace_back(side, glm::vec3(0.8f, 0.84f, 0.9f) / static_cast<float>(skies), faces);
  }
  return lights;
}

glm::vec4 Lit(const Pose::Face& face, const glm::vec3& point, const std::vector<Beam>& lights) {
  glm::vec3 light(face.isLit ? 0.3f : 1);
  if (face.isLit)
    for (const Beam& beam : lights) light += beam.On(point, face.normal);
  return glm::vec4(glm::clamp(glm::vec3(face.color.Vector()) * light, 0.f, 1.f) * face.color.a, face.color.a);
}

/// Draws a pale line around the thing, which sets it off from a dark background.
void AddRim(Bitmap& picture) {
  const Bitmap bare = picture;
  const float width = kRimWidth * static_cast<float>(picture.width);
  const int reach = static_cast<int>(std::ceil(width));
  for (int y = reach; y < picture.height - reach; ++y)
    for (int x = reach; x < picture.width - reach; ++x) {
      float near = 0;
      for (int dy = -reach; dy <= reach; ++dy)
        for (int dx = -reach; dx <= reach; ++dx) {
          const float part =
              std::clamp(width + 0.5f - std::hypot(static_cast<float>(dx), static_cast<float>(dy)), 0.f, 1.f);
          near = std::max(
              near, part * static_cast<float>(bare.pixels[4 * ((y + dy) * bare.width + x + dx) + 3]) / 255);
        }
      std::uint8_t* const pixel = picture.At(x, y);
      const float own = static_cast<float>(pixel[3]) / 255, rim = near * kRim.a * (1 - own), both = own + rim;
      if (rim == 0) continue;
      const float color[] = {kRim.r, kRim.g, kRim.b};
      for (int part = 0; part < 3; ++part)
        pixel[part] = static_cast<std::uint8_t>(
            std::lround((static_cast<float>(pixel[part]) * own + color[part] * 255 * rim) / both));
      pixel[3] = static_cast<std::uint8_t>(std::lround(both * 255));
    }
}

}  // namespace

Pose Pose::Of(const Object& thing) {
  const Portrait* const wish = thing.Find<Portrait>();
  const glm::quat view = FromAngles({-kFromAbove, 0, 0}) * FromAngles({0, 180 + kFromRight, 0});
  const glm::quat turn = view * FromAngles(wish ? wish->Turn : glm::vec3(0));
  Pose pose;
  for (const Model* model : thing.FindAllBelow<Model>())
    if (model->GetMesh()) Add(*model, glm::mat4_cast(turn), pose.faces);
  if (pose.faces.empty()) return pose;
  if (!wish || !wish->Upright)
    Turn(pose.faces, glm::mat3_cast(glm::angleAxis(Slant(pose.faces), glm::vec3(0, 0, 1))));
  Fit(pose.faces, kFilled * (wish ? wish->Zoom : 1));
  return pose;
}

Bitmap Draw(const Pose& pose, int side) {
  // Of several transparent faces behind each other only the nearest counts.
  FaceMap solid{side * kSamples}, clear{side * kSamples};
  for (size_t i = 0; i < pose.faces.size(); ++i) {
    const auto& [a, b, c] = pose.faces[i].corners;
    if (glm::cross(b - a, c - a).z < 0)
      (pose.faces[i].color.a < 1 ? clear : solid).See({a, b, c}, static_cast<int>(i));
  }
  const std::vector<Beam> lights = Lights(pose.faces);
  const auto colorAt = [&](const FaceMap& sight, int x, int y) {
    const FaceMap::Place& place = sight.At(x, y);
    if (place.face < 0) return glm::vec4(0);
    const glm::vec2 at = (glm::vec2(x, y) + 0.5f) * (2.f / static_cast<float>(sight.side)) - 1.f;
    return Lit(pose.faces[place.face], {at, place.depth}, lights);
  };

  Bitmap picture{side, side, std::vector<std::uint8_t>(4 * static_cast<size_t>(side) * side)};
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      glm::vec4 sum(0);
      for (int sample = 0; sample < kSamples * kSamples; ++sample) {
        const int sx = x * kSamples + sample % kSamples, sy = y * kSamples + sample / kSamples;
        const glm::vec4 behind = colorAt(solid, sx, sy);
        const bool isBefore = clear.At(sx, sy).depth < solid.At(sx, sy).depth;
        const glm::vec4 before = isBefore ? colorAt(clear, sx, sy) : glm::vec4(0);
        sum += before + behind * (1 - before.a);
      }
      if (sum.a == 0) continue;
      const glm::vec3 color = glm::vec3(sum) / sum.a;
      for (int part = 0; part < 3; ++part)
        picture.At(x, y)[part] = static_cast<std::uint8_t>(std::lround(color[part] * 255));
      picture.At(x, y)[3] = static_cast<std::uint8_t>(std::lround(sum.a * 255 / (kSamples * kSamples)));
    }
  AddRim(picture);
  return picture;
}

}  // namespace engine
