// The fonts of `data/settings/Fonts.json`, and the textures ("sheets") on which their letters are drawn when
// first needed. All measures are pixels from the baseline, y up.
#pragma once

#include <string_view>

#include "engine/base/Fields.hpp"
#include "engine/graphics/Bitmap.hpp"

namespace engine::fonts {

/// Font files. A letter is drawn from the first that has it.
struct FontList {
  std::vector<std::string> regular, bold;
  FIELDS(FontList, regular, bold)
};

/// One way to draw letters.
struct GlyphStyle {
  int font = 0;  // its index among the fonts
  int size = 22;
  bool italic = false;
  bool heavy = false;  // drawn thicker, for a font without bold letters

  bool operator==(const GlyphStyle&) const = default;
};

/// Whether the font is listed as regular, so that its letters have to be drawn heavy to look bold.
bool IsOnlyRegular(int font);

/// The font for a letter: `wanted` if that has the letter, else the first regular or bold one that does, else
/// the very first.
int FontOf(char32_t letter, bool bold, int wanted = -1);

struct ShapedGlyph {
  unsigned glyph;
  int at;  // index in the text of the first letter that the glyph shows
  glm::vec2 offset;
  float advance;
};
/// The glyphs for the letters with the indices `from` up to `to`, as the font joins them, from left to right.
std::vector<ShapedGlyph> Shape(std::u16string_view text, int from, int to, const GlyphStyle& style,
                               bool rightToLeft);

struct GlyphImage {
  std::shared_ptr<const Texture> sheet;  // null if nothing is to be seen, as for a space
  glm::vec2 from{0}, to{0};
  glm::vec2 textureFrom{0}, textureTo{0};
};
const GlyphImage& Draw(unsigned glyph, const GlyphStyle& style);

}  // namespace engine::fonts
