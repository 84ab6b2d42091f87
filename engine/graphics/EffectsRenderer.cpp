#include "engine/graphics/EffectsRenderer.hpp"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

const char* const kQuadVertex = R"(
layout(location = 0) in vec3 corner;
layout(location = 1) in vec2 cornerTexture;
layout(location = 2) in vec4 cornerColor;
uniform int Lit, Hazy;
uniform float Drop;  // how long one is, if roofs keep it off
uniform sampler2D Roofs;
out vec4 tone;
out vec2 texturePlace;

void main() {
  tone = cornerColor;
  if (Lit == 1) tone.rgb *= sqrt(min(SkyLight.rgb + SideLight.rgb * 0.3 + KeyLight.rgb * 0.6, vec3(1.0)));
  if (Hazy == 1) tone.rgb = mix(tone.rgb, Finish(Air(normalize(corner - Eye.xyz))), Fog(corner));
  if (Drop > 0.0) {
    float high = corner.y - Drop * (1.0 - cornerTexture.y) - Above.w;
    float roof = 6.0 * textureLod(Roofs, (corner.xz - Above.xy) * Above.z + 0.5, 0.0).r;
    if (roof > max(high, 0.0)) tone.a = 0.0;
  }
  texturePlace = cornerTexture;
  gl_Position = ToClip * vec4(corner, 1.0);
}
)";

const char* const kQuadFragment = R"(
in vec4 tone;
in vec2 texturePlace;
uniform sampler2D Texture;
out vec4 color;

void main() { color = tone * texture(Texture, texturePlace); }
)";

/// A white shape with seven corners, which goes with the flat faces of the models.
Bitmap Fleck(int size) {
  constexpr float kSide = 6.2831853f / 7;
  Bitmap picture{size, size, std::vector<std::uint8_t>(4 * size * size, 255)};
  const float middle = static_cast<float>(size - 1) / 2, flat = middle * std::cos(kSide / 2);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const glm::vec2 way = glm::vec2(x, y) - middle;
      const float turn = std::atan2(way.y, way.x), aside = turn - std::round(turn / kSide) * kSide;
      const float inside = flat - glm::length(way) * std::cos(aside);
      picture.At(x, y)[3] = static_cast<std::uint8_t>(std::clamp(inside / 2, 0.f, 1.f) * 255);
    }
  return picture;
}

Bitmap Puff(int size) {
  Bitmap picture{size, size, std::vector<std::uint8_t>(4 * size * size, 255)};
  const float middle = static_cast<float>(size - 1) / 2;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const float far = glm::length(glm::vec2(x, y) - middle) / middle, inside = std::max(0.f, 1 - far * far);
      picture.At(x, y)[3] = static_cast<std::uint8_t>(inside * inside * 255);
    }
  return picture;
}

}  // namespace

EffectsRenderer::EffectsRenderer()
    : _program(std::string(kViewUniforms) + kQuadVertex, kQuadFragment),
      _vertices({VertexBuffer::Field::Vec3, VertexBuffer::Field::Vec2, VertexBuffer::Field::Bytes4}),
      _white(Bitmap{1, 1, {255, 255, 255, 255}}),
      _fleck(Fleck(64)),
      _puff(Puff(64)) {}

bool EffectsRenderer::Batch::operator<(const Batch& other) const {
  return std::tuple(over, pane, order, -distance, first) <
         std::tuple(other.over, other.pane, other.order, -other.distance, other.first);
}

bool EffectsRenderer::Batch::LooksLike(const Batch& other) const {
  return std::tie(over, pane, texture, glows, isLit, drop) ==
         std::tie(other.over, other.pane, other.texture, other.glows, other.isLit, other.drop);
}

void EffectsRenderer::Gather(const ViewUniforms& seen, LayerMask layers,
                             std::span<const ModelRenderer::Pane> panes) {
  _seen = &seen;
  _panes = panes;
  _corners.clear();
  _batches.clear();
  Prepare();
  const RenderScene& scene = TheRenderScene();
  const auto add = [&](const auto& components) {
    for (const auto* component : components)
      if (layers.Has(component->Owner().Layer())) Add(*component);
  };
  add(scene.particles);
  add(scene.lines);
  add(scene.sprites);
  add(scene.texts);
  Join();
  _vertices.Fill(_sorted);
}

void EffectsRenderer::Join() {
  std::sort(_batches.begin(), _batches.end());
  _sorted.clear();
  size_t joined = 0;
  for (Batch batch : _batches) {
    const auto from = _corners.begin() + std::exchange(batch.first, static_cast<int>(_sorted.size()));
    _sorted.insert(_sorted.end(), from, from + batch.count);
    if (joined && _batches[joined - 1].LooksLike(batch))
      _batches[joined - 1].count += batch.count;
    else
      _batches[joined++] = batch;
  }
  _batches.resize(joined);
}

/// Adds some quads too small to be seen, soon after the first frame. The very first quads take as long as
/// three frames, for which the player would wait at the first splash.
void EffectsRenderer::Prepare() {
  if (_gathered > 3 || ++_gathered == 1) return;
  const glm::vec3 place = _seen->eye + _seen->ahead;
  for (const bool glows : {false, true}) {
    Begin(place, _fleck).glows = glows;
    Quad({place, place, place, place}, glm::vec2(0), glm::vec2(0), {});
  }
}

EffectsRenderer::Batch& EffectsRenderer::Begin(const glm::vec3& middle, const Texture& texture) {
  const float distance = glm::dot(middle - glm::vec3(_seen->eye), glm::vec3(_seen->ahead));
  return _batches.emplace_back(
      Batch{.distance = distance, .texture = &texture, .first = static_cast<int>(_corners.size())});
}

void EffectsRenderer::Quad(const glm::vec3 (&corners)[4], const glm::vec2& from, const glm::vec2& to,
                           const Color& color) {
  const glm::vec3 middle = (corners[0] + corners[2]) * 0.5f;
  float last = 0;
  for (const ModelRenderer::Pane& pane : _panes)
    if (pane.distance > last && LooksThrough(pane.box, _seen->eye, middle)) last = pane.distance;
  if (last != _batches.back().pane && !_batches.back().over) {
    Batch rest = _batches.back();
    rest.first += std::exchange(rest.count, 0);
    rest.pane = last;
    _batches.push_back(rest);
  }
  const std::uint32_t bytes = PackBytes(color.Vector());
  const glm::vec2 texture[] = {from, {to.x, from.y}, to, {from.x, to.y}};
  for (const int corner : {0, 1, 2, 0, 2, 3}) _corners.push_back({corners[corner], texture[corner], bytes});
  _batches.back().count += 6;
}

void EffectsRenderer::Add(const Particles& particles) {
  if (particles.GetParticles().empty()) return;
  const Object& owner = particles.Owner();
  const Sprite* const sprite = particles.Sprite.get();
  Batch& batch = Begin(owner.Position(), sprite ? *sprite->texture : particles.Soft ? _puff : _fleck);
  batch.glows = particles.Glow;
  batch.isLit = particles.Lit && !particles.Glow;
  batch.drop = particles.IsRain ? particles.Speed * particles.Stretch : 0;
  const glm::vec2 from = sprite ? sprite->from : glm::vec2(0), to = sprite ? sprite->to : glm::vec2(1);
  const glm::vec3 right = glm::normalize(glm::vec3(_seen->right)), up = glm::normalize(glm::vec3(_seen->up));
  for (const Particles::Particle& particle : particles.GetParticles()) {
    const float part = particle.age / particle.life;
    const float size =
        particle.size * (particles.SizeOverLife.Keys.empty() ? 1 : particles.SizeOverLife.At(part)) / 2;
    const glm::vec3 &place = particle.place, &way = particle.speed;
    glm::vec3 along = up * size, across = right * size;
    if (!sprite) {  // each fleck is turned differently
      const float turn = particle.life * 50, cosine = std::cos(turn), sine = std::sin(turn);
      along = (up * cosine + right * sine) * size;
      across = (right * cosine - up * sine) * size;
    }
    Color color = particles.Colors.At(part);
    // Right before the camera a particle would cover the view, so it fades there.
    color.a *= glm::smoothstep(0.1f, 0.4f, glm::distance(place, glm::vec3(_seen->eye)));
    if (particles.Stretch > 0) {
      const glm::vec3 aside = glm::cross(way, place - glm::vec3(_seen->eye));
      along = way * particles.Stretch / 2.f;
      across = glm::normalize(aside + right * 1e-6f) * size;
      // Near raindrops fade as well, or they would look like white bars.
      if (particles.IsRain)
        color.a *= std::min(1.f, 0.004f * glm::length(aside) / std::max(1e-6f, glm::length(way) * size));
    }
    Quad({place - across - along, place + across - along, place + across + along, place - across + along},
         from, to, color);
  }
}

void EffectsRenderer::Add(const Line& line) {
  const std::vector<glm::vec3>& points = line.Points;
  if (points.size() < 2) return;
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += glm::distance(points[i - 1], points[i]);
  if (length <= 0) return;

  const auto found = line.Material->Pictures.find("_MainTex");
  const Sprite* const sprite = found == line.Material->Pictures.end() ? nullptr : found->second.get();
  const auto offset = line.Material->Offsets.find("_MainTex");
  const float shift = offset == line.Material->Offsets.end() ? 0 : offset->second.x;
  const glm::vec2 from = sprite ? sprite->from : glm::vec2(0), to = sprite ? sprite->to : glm::vec2(1);
  // The texture is repeated along the line in its own proportions.
  const float tile = sprite ? line.Width * sprite->size.x / sprite->size.y : length + 1;

  Batch& batch = Begin((points.front() + points.back()) * 0.5f, sprite ? *sprite->texture : _white);
  batch.glows = line.Material->Look == Look::Glow;
  batch.isLit = line.Material->Look == Look::Lit;
  batch.over = line.Material->Look == Look::SeenThrough;
  const auto side = [&](size_t i) {
    const glm::vec3 way = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
    const glm::vec3 aside = glm::cross(points[i] - glm::vec3(_seen->eye), way);
    return aside * (line.Width / 2 / std::max(1e-6f, glm::length(aside)));
  };
  const Color tint = line.Material->GetColor();
  float passed = 0;
  for (size_t i = 1; i < points.size(); ++i) {
    const float piece = glm::distance(points[i - 1], points[i]), end = passed + piece;
    const glm::vec3 sideFrom = side(i - 1), sideTo = side(i);
    while (end - passed > 1e-5f * length) {
      const float begun = passed / tile - shift, within = begun - std::floor(begun);
      const float next = std::min(end, passed + std::max((1 - within) * tile, 1e-4f * length));
      const auto at = [&](float way) { return 1 - (end - way) / piece; };
      const glm::vec3 a = glm::mix(points[i - 1], points[i], at(passed)),
                      b = glm::mix(points[i - 1], points[i], at(next));
      const glm::vec3 sideA = glm::mix(sideFrom, sideTo, at(passed)),
                      sideB = glm::mix(sideFrom, sideTo, at(next));
      const float texture = std::min(1.f, within + (next - passed) / tile);
      Quad({a - sideA, b - sideB, b + sideB, a + sideA}, glm::mix(from, to, glm::vec2(within, 0)),
           glm::mix(from, to, glm::vec2(texture, 1)), line.Colors.At((passed + next) / 2 / length) * tint);
      passed = next;
    }
    passed = end;
  }
}

void EffectsRenderer::Add(const WorldSprite& sprite) {
  if (!sprite.Sprite || sprite.Color.a <= 0) return;
  const Object& owner = sprite.Owner();
  const glm::vec3 place = owner.Position();
  Batch& batch = Begin(place, *sprite.Sprite->texture);
  batch.over = sprite.SeenThrough;
  batch.order = sprite.Order;
  const float away = glm::distance(place, glm::vec3(_seen->eye));
  const float half = sprite.Height / 2 * (away < sprite.FullFrom ? away / sprite.FullFrom : 1);
  const float height = half * owner.Scale().y,
              width = half * owner.Scale().x * sprite.Sprite->size.x / sprite.Sprite->size.y;
  const glm::vec3 right =
      width * (sprite.FacesCamera ? glm::normalize(glm::vec3(_seen->right)) : owner.Right());
  const glm::vec3 up = height * (sprite.FacesCamera ? glm::normalize(glm::vec3(_seen->up)) : owner.Up());
  Quad({place - right - up, place + right - up, place + right + up, place - right + up}, sprite.Sprite->from,
       sprite.Sprite->to, sprite.Color);
}

void EffectsRenderer::Add(const WorldText& text) {
  const TextLayout& layout = text.Layout();
  const Object& owner = text.Owner();
  const float size = text.Height * owner.Scale().y;
  const glm::vec3 right = size * (text.FacesCamera ? glm::normalize(glm::vec3(_seen->right)) : owner.Right());
  const glm::vec3 up = size * (text.FacesCamera ? glm::normalize(glm::vec3(_seen->up)) : owner.Up());
  const glm::vec3 corner = owner.Position() - right * (layout.size.x / 2) + up * (layout.size.y / 2);
  const auto draw = [&](const glm::vec3& from, const Color* color) {
    const Texture* sheet = nullptr;
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
      if (glyph.texture != sheet) Begin(owner.Position(), *(sheet = glyph.texture)).order = text.Order;
      const auto at = [&](float x, float y) { return from + right * x + up * y; };
      Quad({at(glyph.from.x, glyph.from.y), at(glyph.to.x, glyph.from.y), at(glyph.to.x, glyph.to.y),
            at(glyph.from.x, glyph.to.y)},
           glyph.textureFrom, glyph.textureTo, color ? *color : glyph.color * text.Color);
    }
  };
  const Color shadow{0, 0, 0, 0.5f * text.Color.a};  // keeps the text readable against the sky
  draw(corner + right * 0.03f - up * 0.04f, &shadow);
  draw(corner, nullptr);
}

void EffectsRenderer::Draw(bool over, float pane) const {
  const auto isMeant = [=](const Batch& batch) { return batch.over == over && batch.pane == pane; };
  if (std::ranges::none_of(_batches, isMeant)) return;
  _program.Use();
  _program.Set("Texture", 0);
  _program.Set("Roofs", 2);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  if (over) glDisable(GL_DEPTH_TEST);
  for (const Batch& batch : _batches) {
    if (!isMeant(batch)) continue;
    glBlendFuncSeparate(GL_SRC_ALPHA, batch.glows ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                        GL_ONE_MINUS_SRC_ALPHA);
    _program.Set("Lit", batch.isLit ? 1 : 0);
    _program.Set("Hazy", over || batch.glows ? 0 : 1);
    _program.Set("Drop", batch.drop);
    batch.texture->Use();
    _vertices.Draw(batch.first, batch.count);
  }
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
  glEnable(GL_CULL_FACE);
}

}  // namespace engine
