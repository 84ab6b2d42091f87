#include "engine/graphics/Painter.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <optional>

#include "engine/app/Window.hpp"
#include "engine/graphics/Gl.hpp"

namespace engine {
namespace {

struct Point {
  glm::vec3 position;
  glm::vec2 texture;
  std::array<std::uint8_t, 4> color;
};

struct MaskArea {
  glm::mat4 toLocal;
  glm::vec2 from, to;
};

/// Consecutive points that share a texture, or none for plain colour.
struct Batch {
  const Texture* texture;
  int level, first;
  bool isBright;  // its colours are divided by `kBrightest`
  bool isWhole;   // opaque, so it needs no blending
};

constexpr float kBrightest = 4;

const char* const kBrushVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 textureAt;
layout(location = 2) in vec4 cornerColor;
uniform mat4 view;
out vec2 at;
out vec4 color;

void main() {
  gl_Position = view * vec4(position, 1);
  at = textureAt;
  color = cornerColor;
}
)";

const char* const kThings = R"(
uniform sampler2D Things;
uniform vec2 Pixel;

void LookBehind() {
  if (texture(Things, gl_FragCoord.xy * Pixel).r < gl_FragCoord.z) discard;
}
)";

const char* const kTextured = R"(
in vec2 at;
in vec4 color;
uniform sampler2D Texture;
out vec4 pixel;

void main() {
  LookBehind();
  pixel = color * texture(Texture, at);
}
)";

const char* const kBright = R"(
in vec2 at;
in vec4 color;
uniform sampler2D Texture;
uniform float brightest;
out vec4 pixel;

void main() {
  LookBehind();
  pixel = vec4(color.rgb * brightest, color.a) * texture(Texture, at);
}
)";

const char* const kPlain = R"(
in vec4 color;
out vec4 pixel;

void main() {
  LookBehind();
  pixel = color;
}
)";

/// The shaders for quads. `look` is the text of their function `LookBehind`, which may discard pixels behind
/// things in the scene.
struct Paints {
  explicit Paints(const std::string& look)
      : textured(kBrushVertex, look + kTextured),
        bright(kBrushVertex, look + kBright),
        plain(kBrushVertex, look + kPlain) {}
  ShaderProgram textured, bright, plain;
};

struct Brush {
  Paints paints{"void LookBehind() {}"};
  std::optional<Paints> behind;  // made when the world is first drawn smaller than the window
  VertexBuffer vertices{VertexBuffer::Field::Vec3, VertexBuffer::Field::Vec2, VertexBuffer::Field::Bytes4};
  std::vector<Point> points;
  std::vector<Batch> batches;
  std::vector<MaskArea> masks;
  std::vector<Covered> hidden;
  std::vector<Point> shape, cut;  // the present quad, and what a mask leaves of it
  glm::mat4 view{1};
  bool behindThings = false;
  const Texture* things = nullptr;  // the scene's depths, if they are in another frame buffer
};

Brush& TheBrush() {
  static Brush& brush = *new Brush;  // never freed, as the window may close first
  return brush;
}

/// Begins another batch unless the last one has the same values. Each batch has one texture: a shader that
/// chose among several would read them all without a graphics card.
void Choose(Brush& brush, const Texture* texture, int level, bool isBright, bool isWhole) {
  std::vector<Batch>& batches = brush.batches;
  if (batches.empty() || batches.back().texture != texture || batches.back().level != level ||
      batches.back().isBright != isBright || batches.back().isWhole != isWhole)
    batches.push_back({texture, level, static_cast<int>(brush.points.size()), isBright, isWhole});
}

void Add(Brush& brush, const std::vector<Point>& shape) {
  for (size_t index = 2; index < shape.size(); ++index)
    brush.points.insert(brush.points.end(), {shape[0], shape[index - 1], shape[index]});
}

/// Adds an upright rectangle of one colour, but for the parts that windows will cover. Returns false and adds
/// nothing for other shapes, without such windows, and if one of them isn't wholly within the rectangle.
bool AddBeside(Brush& brush, const std::vector<Point>& shape) {
  if (brush.hidden.empty() || shape.size() != 4) return false;
  const glm::vec2 from = shape[0].position, to = shape[2].position;
  const glm::vec2 right = shape[1].position, above = shape[3].position;
  if (right != glm::vec2(to.x, from.y) || above != glm::vec2(from.x, to.y) || from.x > to.x || from.y > to.y)
    return false;
  if (std::ranges::any_of(shape, [&](const Point& point) { return point.color != shape[0].color; }))
    return false;
  const auto hides = [&](const Covered& area) {
    const glm::vec2 start(area.from), end(area.from + area.size);
    return from.x < start.x && from.y < start.y && to.x > end.x && to.y > end.y;
  };
  if (!std::ranges::all_of(brush.hidden, hides)) return false;
  const glm::ivec2 screen = Window::Size();
  DrawBeside(brush.hidden, glm::max(glm::ivec2(glm::floor(from)), glm::ivec2(0)),
             glm::min(glm::ivec2(glm::ceil(to)), screen), [&](const glm::ivec2& low, const glm::ivec2& high) {
               std::vector<Point> part = shape;
               const glm::vec2 start = glm::max(glm::vec2(low), from), end = glm::min(glm::vec2(high), to);
               const glm::vec2 corners[] = {start, {end.x, start.y}, end, {start.x, end.y}};
               for (int i = 0; i < 4; ++i) part[i].position = glm::vec3(corners[i], shape[0].position.z);
               Add(brush, part);
             });
  return true;
}

/// The mipmap level of the texture that fits the quad best.
int LevelOf(const Brush& brush, const Texture& texture) {
  if (brush.behindThings) return Texture::kAnyLevel;
  const Point &from = brush.shape[0], &to = brush.shape[2];
  const float pixels = glm::distance(from.position, to.position);
  const float texels = glm::length((to.texture - from.texture) * glm::vec2(texture.Size()));
  return static_cast<int>(std::round(std::log2(std::max(1.f, texels / std::max(1.f, pixels)))));
}

Point Between(const Point& from, const Point& to, float part) {
  Point point = from;
  point.position = glm::mix(from.position, to.position, part);
  point.texture = glm::mix(from.texture, to.texture, part);
  for (int c = 0; c < 4; ++c)
    point.color[c] = static_cast<std::uint8_t>(glm::mix(float(from.color[c]), float(to.color[c]), part));
  return point;
}

/// Cuts the shape along one side of the mask.
void Cut(Brush& brush, const MaskArea& mask, int axis, float side, float sign) {
  const auto inside = [&](const Point& point) {
    return sign * ((mask.toLocal * glm::vec4(point.position, 1))[axis] - side);
  };
  const std::vector<Point>& shape = brush.shape;
  if (std::all_of(shape.begin(), shape.end(), [&](const Point& point) { return inside(point) >= 0; })) return;
  brush.cut.clear();
  for (size_t index = 0; index < shape.size(); ++index) {
    const Point &from = shape[index], &to = shape[(index + 1) % shape.size()];
    const float here = inside(from), there = inside(to);
    if (here >= 0) brush.cut.push_back(from);
    if ((here < 0) != (there < 0)) brush.cut.push_back(Between(from, to, here / (here - there)));
  }
  std::swap(brush.shape, brush.cut);
}

}  // namespace

void Painter::Begin(const glm::mat4& view, bool behindThings) {
  Brush& brush = TheBrush();
  brush.view = view;
  brush.behindThings = behindThings;
  brush.points.clear();
  brush.batches.clear();
}

void Painter::End() {
  Brush& brush = TheBrush();
  brush.masks.clear();
  brush.hidden.clear();
  if (brush.points.empty()) return;
  const bool looks = brush.behindThings && brush.things;
  if (looks && !brush.behind) brush.behind.emplace(kThings);
  const Paints& paints = looks ? *brush.behind : brush.paints;
  if (looks) brush.things->Use(1);
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glDisable(GL_CULL_FACE);
  glDepthMask(GL_FALSE);
  (brush.behindThings ? glEnable : glDisable)(GL_DEPTH_TEST);
  brush.vertices.Fill(brush.points);
  for (size_t i = 0; i < brush.batches.size(); ++i) {
    const auto& [texture, level, first, isBright, isWhole] = brush.batches[i];
    const int end = i + 1 < brush.batches.size() ? brush.batches[i + 1].first : brush.vertices.Count();
    const ShaderProgram& program = !texture ? paints.plain : isBright ? paints.bright : paints.textured;
    program.Use();
    if (looks) program.Set("Things", 1);
    if (looks) program.Set("Pixel", 1.f / glm::vec2(Window::Size()));
    if (isBright) program.Set("brightest", kBrightest);
    program.Set("view", brush.view);
    program.Set("Texture", 0);
    if (texture) texture->UseLevel(level);
    (isWhole ? glDisable : glEnable)(GL_BLEND);
    brush.vertices.Draw(first, end - first);
  }
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}

void Painter::SetDepths(const Texture* depths) { TheBrush().things = depths; }

int Painter::Batches() { return static_cast<int>(TheBrush().batches.size()); }

void Painter::Quad(const Texture* texture, const glm::mat4& place, const Corner (&corners)[4]) {
  Brush& brush = TheBrush();
  std::vector<Point>& shape = brush.shape;
  shape.clear();
  const bool isBright = texture && std::ranges::any_of(corners, [](const Corner& corner) {
                          return std::max({corner.color.r, corner.color.g, corner.color.b}) > 1;
                        });
  const float whole = isBright ? kBrightest : 1;
  for (const Corner& corner : corners) {
    const auto byte = [](float part) {
      return static_cast<std::uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    const Color& color = corner.color;
    shape.push_back({place * glm::vec4(corner.position, 0, 1),
                     corner.texture,
                     {byte(color.r / whole), byte(color.g / whole), byte(color.b / whole), byte(color.a)}});
  }
  const int level = texture ? LevelOf(brush, *texture) : 0;
  for (const MaskArea& mask : brush.masks) {
    for (int axis = 0; axis < 2; ++axis) {
      Cut(brush, mask, axis, mask.from[axis], 1);
      Cut(brush, mask, axis, mask.to[axis], -1);
    }
    if (shape.empty()) return;
  }
  const bool isWhole =
      !texture && std::ranges::all_of(shape, [](const Point& point) { return point.color[3] == 255; });
  Choose(brush, texture, level, isBright, isWhole);
  if (texture || !AddBeside(brush, shape)) Add(brush, shape);
}

void Painter::Hide(std::vector<Covered> windows) { TheBrush().hidden = std::move(windows); }

void Painter::Reveal(const Object& window) {
  std::erase_if(TheBrush().hidden, [&](const Covered& area) { return area.owner == &window; });
}

void Painter::PushMask(const glm::mat4& place, const glm::vec2& from, const glm::vec2& to) {
  TheBrush().masks.push_back({glm::inverse(place), from, to});
}

void Painter::PopMask() { TheBrush().masks.pop_back(); }

}  // namespace engine
