/*
 * Lays out a text, measures it for the layout of the canvas, and draws its letters with an
 * optional shadow. Measuring and drawing both go through LayOut, which makes a new layout only
 * when something in its key has changed. Drawing moves the origin of the matrix to the start of
 * the layout, from which the letters are placed.
 */
#include <algorithm>
#include <cmath>

#include "engine/graphics/Painter.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Label)

/// Keeps the layout of a label's text, as measuring letters takes longer than all the rest of a layout.
struct LabelCache {
  // Whatever changes a layout must be in here and in the comparison, or an old layout would be
  // kept. The size is the one asked for, before any shrinking.
  struct Key {
    std::string text;
    TextStyle style;
    glm::vec2 room;  // for letters that shrink
    float scale;

    bool operator==(const Key& other) const {
      return text == other.text && style.Size == other.style.Size && style.Bold == other.style.Bold &&
             style.Width == other.style.Width && style.Align == other.style.Align &&
             style.Tags == other.style.Tags && style.Capitals == other.style.Capitals && room == other.room &&
             scale == other.scale;
    }
  };
  struct Entry {
    Key key;
    TextLayout layout;
  };
  // Two entries, as a label can be asked for both kinds in one frame, and they would keep pushing
  // each other out of a single one.
  std::unique_ptr<Entry> set, unbroken;  // unbroken: with lines of any length
};

namespace {

void DrawGlyph(const TextLayout::Glyph& glyph, const glm::mat4& place, const glm::vec2& aside,
               const Color& color) {
  const glm::vec2 from = glyph.from + aside, to = glyph.to + aside;
  Painter::Quad(glyph.texture, place,
                {{from, glyph.textureFrom, color},
                 {{to.x, from.y}, {glyph.textureTo.x, glyph.textureFrom.y}, color},
                 {to, glyph.textureTo, color},
                 {{from.x, to.y}, {glyph.textureFrom.x, glyph.textureTo.y}, color}});
}

}  // namespace

Label::Label() : _cache(std::make_unique<LabelCache>()) {}
// Stands where LabelCache is complete, as unique_ptr needs the whole type to delete it.
Label::~Label() = default;

// A width of 0 asks for lines of any length. The result is a reference into the cache, and ends
// when a layout of the same kind with another key replaces it.
const TextLayout& Label::LayOut(float width) const {
  const Canvas* const canvas = Owner().FindAbove<Canvas>();
  TextStyle style;
  style.Size = FontSize;
  style.Bold = Bold;
  style.Width = Wrap ? width : 0;
  style.Align = Align;
  style.Tags = Tags;
  style.Capitals = Capitals;
  const Rect* const rect = Owner().Find<Rect>();
  // A room of zero means that nothing shrinks, and the first try below is kept.
  const glm::vec2 room = Shrink && width > 0 && rect ? glm::vec2(width, rect->Height()) : glm::vec2(0);
  LabelCache::Key key{Text, style, room, canvas ? canvas->Scale() : 1};

  auto& entry = width > 0 ? _cache->set : _cache->unbroken;
  if (entry && entry->key == key) return entry->layout;
  entry = std::make_unique<LabelCache::Entry>(LabelCache::Entry{key, {}});
  constexpr float kLeast = 0.4f, kStep = 0.92f;
  // Tries eleven sizes at most, from the full one down to about 0.43 of it: a size of 50 ends at
  // 21.7. If even that is too large, the last try stays.
  for (float part = 1; part > kLeast; part *= kStep) {
    style.Size = FontSize * part;
    entry->layout = TextLayout::Make(Text, style, key.scale);
    const glm::vec2& size = entry->layout.size;
    if (room == glm::vec2(0) || (size.x <= room.x + 0.5f && size.y <= room.y + 0.5f)) break;
  }
  return entry->layout;
}

const TextLayout& Label::GetLayout() const {
  const Rect* const rect = Owner().Find<Rect>();
  // At least 1, since 0 would ask for unbroken lines.
  return LayOut(rect ? std::max(1.f, rect->Width()) : 0);
}

glm::vec2 Label::PreferredSize() const { return FitWidth ? LayOut(0).size : GetLayout().size; }

// A result of -1 says that the size doesn't follow the text. The height depends on where lines
// break, so the width has to be settled before.
float Label::Fit(int axis, float width) const {
  if (axis == 0) return FitWidth ? LayOut(0).size.x : -1;
  return FitHeight ? LayOut(std::max(1.f, width)).size.y : -1;
}

glm::vec2 Label::LayoutStart() const {
  const Rect& rect = *Owner().Find<Rect>();
  const glm::vec2 from = rect.From(), room = rect.To() - from, size = GetLayout().size;
  // The layout has aligned lines that wrap already.
  const float aside = Wrap ? 0 : (room.x - size.x) * static_cast<float>(Align) / 2;
  // Upright moves the text from the lower side at 0 to the upper side at 1. A text 30 high in a
  // room of 100 starts at 30, 65 or 100 above the lower side for 0, 0.5 and 1.
  return {from.x + aside, from.y + size.y + (room.y - size.y) * Upright};
}

void Label::Draw(const Rect&, const engine::Color& tint) {
  if (Text.empty() || Color.a <= 0) return;
  const TextLayout& layout = GetLayout();
  glm::mat4 place = Owner().Matrix();
  // Letters are sharp only when they begin at a whole pixel.
  const glm::vec2 start = LayoutStart();
  const glm::vec4 corner = place * glm::vec4(start, 0, 1);
  const Canvas* const canvas = Owner().FindAbove<Canvas>();
  const bool isOnScreen = canvas && canvas->Where == Canvas::Place::Screen;
  const float canvasScale = canvas ? canvas->Scale() : 1;
  // Rounding makes sense on a screen canvas, where the matrix leads to pixels; elsewhere the exact
  // corner is kept.
  place[3] = isOnScreen ? glm::vec4(std::round(corner.x), std::round(corner.y), corner.z, 1) : corner;

  const engine::Color plain = Color * tint;
  if (Shadow > 0) {
    // A sixteenth of a line's height, in whole pixels and at least one, turned back into units.
    // Lines of 32 units at a scale of 2 give 4 pixels, which are 2 units.
    const float reach =
        std::max(1.f, std::round(layout.size.y / layout.lines * canvasScale / 16)) / canvasScale;
    // The shadow lies all around the letters, and more below.
    for (const glm::vec2& way : {glm::vec2(-1, -1), {1, -1}, {-1, 0.5f}, {1, 0.5f}, {0, -1.5f}})
      for (const TextLayout::Glyph& glyph : layout.glyphs)
        DrawGlyph(glyph, place, way * reach, {0.03f, 0.1f, 0.14f, Shadow * plain.a});
  }
  // Drawn after the whole shadow, or the shadow of one letter would lie on its neighbour. Tagged
  // letters keep their own colour, but fade with the label.
  for (const TextLayout::Glyph& glyph : layout.glyphs)
    DrawGlyph(glyph, place, {0, 0}, glyph.isTagged ? glyph.color * tint.WithAlpha(plain.a) : plain);
}

}  // namespace engine
