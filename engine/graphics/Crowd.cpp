#include "engine/graphics/Crowd.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstring>
#include <map>

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/Stage.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

struct MeshBuffer {
  std::vector<std::unique_ptr<Vertices>> groups, hulls;
};

namespace {

struct Corner {
  glm::vec3 position;
  std::uint32_t normal, color;
  glm::vec2 texture;
  bool operator==(const Corner&) const = default;
};

struct CornerHash {
  size_t operator()(const Corner& corner) const {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(&corner), sizeof corner});
  }
};

using Fields = Vertices::Field;

std::unique_ptr<Vertices> Upload(const std::vector<Corner>& corners) {
  std::unordered_map<Corner, std::uint32_t, CornerHash> known;
  std::vector<Corner> different;
  std::vector<std::uint32_t> order;
  for (const Corner& corner : corners) {
    const auto [place, isNew] = known.try_emplace(corner, static_cast<std::uint32_t>(different.size()));
    if (isNew) different.push_back(corner);
    order.push_back(place->second);
  }
  auto vertices = std::make_unique<Vertices>(
      std::initializer_list<Fields>{Fields::Vec3, Fields::Bytes4, Fields::Bytes4, Fields::Vec2});
  vertices->Fill(different);
  vertices->SetOrder(order);
  return vertices;
}

std::unique_ptr<Vertices> MakeGroup(const Mesh::Group& group) {
  std::vector<Corner> corners;
  for (const Mesh::Corner& corner : group.corners)
    corners.push_back({corner.position, PackBytes(glm::vec4(corner.normal * 0.5f + 0.5f, 0)),
                       PackBytes(corner.color.Vector()), corner.texture});
  return Upload(corners);
}

/// With soft normals, so that it stays closed when it grows.
std::unique_ptr<Vertices> MakeHull(const Mesh::Group& group) {
  const auto less = [](const glm::vec3& a, const glm::vec3& b) {
    return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
  };
  std::map<glm::vec3, glm::vec3, decltype(less)> soft(less);
  for (const Mesh::Corner& corner : group.corners) soft[corner.position] += corner.normal;
  std::vector<Corner> corners;
  for (const Mesh::Corner& corner : group.corners) {
    const glm::vec3 normal = glm::normalize(soft[corner.position] + corner.normal * 0.01f);
    corners.push_back({corner.position, PackBytes(glm::vec4(normal * 0.5f + 0.5f, 0)), ~0u, {}});
  }
  return Upload(corners);
}

const char* const kPlaced = R"(
layout(location = 0) in vec3 corner;
layout(location = 1) in vec4 cornerNormal;
layout(location = 2) in vec4 cornerColor;
layout(location = 3) in vec2 cornerTexture;
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
layout(location = 7) in vec4 tint;

vec3 Place() {
  vec4 point = vec4(corner, 1.0);
  return vec3(dot(row0, point), dot(row1, point), dot(row2, point));
}

vec3 Normal() {
  vec3 lengths = row0.xyz * row0.xyz + row1.xyz * row1.xyz + row2.xyz * row2.xyz;
  vec3 normal = (cornerNormal.xyz * 2.0 - 1.0) / lengths;
  return normalize(vec3(dot(row0.xyz, normal), dot(row1.xyz, normal), dot(row2.xyz, normal)));
}
)";

const char* const kLitVertex = R"(
out vec3 shade, sunny, haze, shadowAt;
out vec4 roofAt;  // w: how much of the light comes from the sky
out float alpha;
out vec2 texturePlace;

void main() {
  vec3 place = Place(), normal = Normal();
  vec4 color = cornerColor * tint;
  color.rgb *= color.rgb;

  vec3 light = mix(SideLight.rgb, normal.y > 0.0 ? SkyLight.rgb : GroundLight.rgb, abs(normal.y));
  light += FillLight.rgb * max(dot(normal, FillWay.xyz), 0.0);
  roofAt = vec4((place.xz + normal.xz * 0.3 - Above.xy) * Above.z + 0.5, place.y - Above.w, light.g);
  for (int i = 0; i < Lamps.x; ++i) {
    vec3 way = LampPlaces[i].xyz - place;
    float far = length(way), near = max(1.0 - far / LampPlaces[i].w, 0.0);
    light += LampLights[i].rgb * near * near * (0.25 + 0.75 * max(dot(normal, way) / far, 0.0));
  }
  roofAt.w /= light.g;
  float fog = Fog(place), sunk = 1.0 - exp2(min(place.y - Sea.w, 0.0) * 1.1);
  float clear = (1.0 - fog) * (1.0 - sunk);
  shade = color.rgb * light * clear;
  float facing = dot(normal, KeyWay.xyz);
  sunny = color.rgb * KeyLight.rgb * max(facing * 1.06 - 0.06, 0.0) * clear;  // none where shadows are ragged
  haze = mix(Sea.rgb * sunk, Air(normalize(place - Eye.xyz)), fog);
  alpha = color.a;
  shadowAt = (ToShadow * vec4(place + normal * 0.045 * (1.0 - facing), 1.0)).xyz * 0.5 + 0.5;
#ifdef TEXTURED
  texturePlace = cornerTexture;
#else
  shade += haze;
#endif
  gl_Position = ToClip * vec4(place, 1.0);
}
)";

const char* const kLitFragment = R"(
in vec3 shade, sunny, haze, shadowAt;
in vec4 roofAt;
in float alpha;
in vec2 texturePlace;
uniform sampler2DShadow Shadows;
uniform sampler2D Texture, Roofs;
uniform vec4 Part;
uniform vec2 Shift;
out vec4 color;

void main() {
  float under = clamp((texture(Roofs, roofAt.xy).r * 6.0 - roofAt.z) * 1.2 - 0.12, 0.0, 1.0);
  vec3 light = shade * (1.0 - 0.65 * roofAt.w * under * (2.0 - under)) + sunny * texture(Shadows, shadowAt);
#ifdef TEXTURED
  vec4 texel = texture(Texture, Part.xy + Part.zw * fract(texturePlace + Shift));
  color = vec4(Finish(light * texel.rgb * texel.rgb + haze), alpha * texel.a);
#else
  color = vec4(Finish(light), alpha);
#endif
}
)";

const char* const kPlainVertex = R"(
out vec4 tone;
out vec2 texturePlace;

void main() {
  tone = cornerColor * tint;
  texturePlace = cornerTexture;
  gl_Position = ToClip * vec4(Place(), 1.0);
}
)";

const char* const kPlainFragment = R"(
in vec4 tone;
in vec2 texturePlace;
uniform sampler2D Texture;
uniform vec4 Part;
uniform vec2 Shift;
out vec4 color;

void main() {
#ifdef TEXTURED
  color = tone * texture(Texture, Part.xy + Part.zw * fract(texturePlace + Shift));
#else
  color = tone;
#endif
}
)";

const char* const kRimVertex = R"(
uniform float Grown;

// Moved back a little, it shows around the whole thing and not around each of its parts.
void main() {
  vec3 place = Place() + Grown * Normal();
  gl_Position = ToClip * vec4(place + normalize(place - Eye.xyz) * 0.25, 1.0);
}
)";

const char* const kRimFragment = R"(
uniform vec4 Rim;
out vec4 color;

void main() { color = Rim; }
)";

struct Programs {
  static std::string Text(const char* first, const char* second, bool textured) {
    return std::string(textured ? "#define TEXTURED\n" : "") + kSurroundings + first + second;
  }
  static Program Make(const char* vertex, const char* fragment, bool textured) {
    return {Text(kPlaced, vertex, textured), Text("", fragment, textured)};
  }

  Program lit[2] = {Make(kLitVertex, kLitFragment, false), Make(kLitVertex, kLitFragment, true)};
  Program plain[2] = {Make(kPlainVertex, kPlainFragment, false), Make(kPlainVertex, kPlainFragment, true)};
  Program rim = Make(kRimVertex, kRimFragment, false);
  Program depth{
      std::string(kPlaced) + "uniform mat4 View; void main() { gl_Position = View * vec4(Place(), 1.0); }",
      "void main() {}"};
};

const Programs& ThePrograms() {
  static const Programs& programs = *new Programs;
  return programs;
}

Crowd::Pass PassOf(Look look) {
  switch (look) {
    case Look::Transparent:
    case Look::Glow:
    case Look::Water:
      return Crowd::Pass::Clear;
    case Look::SeenThrough:
      return Crowd::Pass::Over;
    default:
      return Crowd::Pass::Solid;
  }
}

/// Sets the card up for a look; `Settle` puts it back.
void Prepare(Crowd::Pass pass, Look look) {
  if (pass == Crowd::Pass::Solid) return;
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, look == Look::Glow ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                      GL_ONE_MINUS_SRC_ALPHA);
  if (look == Look::Glow) glDepthMask(GL_FALSE);
  if (pass == Crowd::Pass::Over) glDepthRange(0, 0.01);  // nearer than anything else, but right among itself
}

void Settle() {
  glDisable(GL_BLEND);
  glDepthMask(GL_TRUE);
  glDepthRange(0, 1);
}

const Sprite* PictureOf(const Material& material) {
  const auto picture = material.Pictures.find("_MainTex");
  return picture == material.Pictures.end() ? nullptr : picture->second.get();
}

}  // namespace

MeshBuffer& Mesh::Buffer() const {
  if (!_buffer) {
    _buffer = std::make_shared<MeshBuffer>();
    for (const Group& group : _groups) _buffer->groups.push_back(MakeGroup(group));
  }
  return *_buffer;
}

bool Crowd::Item::operator<(const Item& other) const {
  return std::tie(pass, behind, layer, look, vertices, material, copy) <
         std::tie(other.pass, other.behind, other.layer, other.look, other.vertices, other.material,
                  other.copy);
}

bool Crowd::Item::LooksLike(const Item& other) const {
  return std::tie(pass, behind, layer, look, vertices, material) ==
         std::tie(other.pass, other.behind, other.layer, other.look, other.vertices, other.material);
}

void Crowd::Clear() {
  _items.clear();
  _copies.clear();
  _triangles = 0;
}

void Crowd::Gather(const Surroundings& seen, LayerMask layers) {
  Clear();
  const Frustum frustum(seen.toClip);
  for (const Model* model : TheStage().models) {
    if (!layers.Has(model->Owner().Layer()) || !model->GetMesh()) continue;
    const Box bounds = model->Bounds();
    const float distance = glm::distance(bounds.center, glm::vec3(seen.eye));
    const bool isTiny = glm::length(bounds.half) < distance * 0.0012f;
    if (!isTiny && frustum.Sees(bounds)) Add(*model, distance);
  }
  Send();
}

void Crowd::GatherDepth(const glm::mat4& toClip, LayerMask layers) {
  Clear();
  const Frustum frustum(toClip);
  for (const Model* model : TheStage().models)
    if (model->CastsShadow() && layers.Has(model->Owner().Layer()) && model->GetMesh() &&
        frustum.Sees(model->Bounds()))
      Add(*model, 0);
  std::erase_if(_items, [](const Item& item) { return item.pass != Pass::Solid || item.layer; });
  Send();
}

void Crowd::Add(const Model& model, float distance) {
  const std::optional<Color>& override = model.Override();
  if (override && override->a <= 0) return;
  const glm::mat4& place = model.Owner().Matrix();
  const std::vector<MaterialRef>& materials = model.GetMaterials();
  MeshBuffer& buffer = model.GetMesh()->Buffer();
  const int groups = static_cast<int>(buffer.groups.size());
  for (int i = 0; i < static_cast<int>(materials.size()); ++i) {
    if (!materials[i]) continue;
    const Material& material = *materials[i];
    const Color color = override.value_or(material.GetColor());
    if (color.a <= 0) continue;
    if (material.Look == Look::Outline && buffer.hulls.empty())
      for (const Mesh::Group& group : model.GetMesh()->Groups()) buffer.hulls.push_back(MakeHull(group));

    const Pass pass = PassOf(material.Look);
    const bool isSpecial = material.Look == Look::Outline || PictureOf(material);
    const bool isOver = i >= groups;  // one material too many lies over the whole thing
    for (int group = isOver ? 0 : i; group < (isOver ? groups : i + 1); ++group)
      _items.push_back({pass, pass == Pass::Solid ? 0 : -distance, isOver, material.Look,
                        buffer.groups[group].get(),
                        buffer.hulls.empty() ? nullptr : buffer.hulls[group].get(),
                        isSpecial ? &material : nullptr, static_cast<int>(_copies.size())});
    _copies.push_back({{glm::row(place, 0), glm::row(place, 1), glm::row(place, 2)}, color.Vector()});
  }
}

/// Puts the copies in the order in which they are drawn.
void Crowd::Send() {
  std::sort(_items.begin(), _items.end());
  std::vector<Copy> sorted;
  sorted.reserve(_items.size());
  for (const Item& item : _items) {
    sorted.push_back(_copies[item.copy]);
    _triangles += item.vertices->Count() / 3;
  }
  if (!_sent)
    _sent = std::make_unique<Vertices>(
        std::initializer_list<Fields>{Fields::Vec4, Fields::Vec4, Fields::Vec4, Fields::Vec4});
  _sent->Fill(sorted);
}

template <class Draw>
void Crowd::EachRun(Pass pass, Draw draw) const {
  for (size_t first = 0, end; first < _items.size(); first = end) {
    for (end = first + 1; end < _items.size() && _items[end].LooksLike(_items[first]);) ++end;
    if (_items[first].pass == pass)
      draw(_items[first], static_cast<int>(first), static_cast<int>(end - first));
  }
}

void Crowd::Draw(Pass pass) const {
  const Program* used = nullptr;
  const auto use = [&](const Program& program) {
    if (used == &program) return;
    used = &program;
    program.Use();
    program.Set("Shadows", 1);
    program.Set("Roofs", 2);
    program.Set("Texture", 0);
  };
  EachRun(pass, [&](const Item& item, int first, int count) {
    const Sprite* const picture = item.material ? PictureOf(*item.material) : nullptr;
    const bool isPlain =
        item.look == Look::Unlit || item.look == Look::Glow || item.look == Look::SeenThrough;
    const Program& program = (isPlain ? ThePrograms().plain : ThePrograms().lit)[picture != nullptr];
    use(program);
    if (picture) {
      picture->texture->Use();
      const auto offset = item.material->Offsets.find("_MainTex");
      program.Set("Part", glm::vec4(picture->from, picture->to - picture->from));
      program.Set("Shift", offset == item.material->Offsets.end() ? glm::vec2(0) : offset->second);
    }
    Prepare(pass, item.look);
    if (item.look == Look::Transparent) {  // only its nearest faces, or one would see how it is put together
      glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
      item.vertices->DrawCopies(*_sent, first, count);
      glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    }
    item.vertices->DrawCopies(*_sent, first, count);
    if (item.look == Look::Outline) {
      const Program& rim = ThePrograms().rim;
      use(rim);
      rim.Set("Grown", item.material->GetNumber("_Outline", 0.03f));
      rim.Set("Rim", item.material->GetColor("_OutlineColor").Vector());
      glCullFace(GL_FRONT);
      item.hull->DrawCopies(*_sent, first, count);
      glCullFace(GL_BACK);
    }
    Settle();
  });
}

void Crowd::DrawDepth(const glm::mat4& toClip) const {
  ThePrograms().depth.Use();
  ThePrograms().depth.Set("View", toClip);
  EachRun(Pass::Solid,
          [&](const Item& item, int first, int count) { item.vertices->DrawCopies(*_sent, first, count); });
}

}  // namespace engine
