// Lines of text with every letter of the game's languages, in the fonts of `data/settings/Fonts.json`.
// Tags: <b>, <i>, <color=#rrggbb>, <color=red>, <size=20>, nested, closed by </b> and so on. Anything else in
// angle brackets stays in the text.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Bitmap.hpp"

namespace engine {

struct TextStyle {
  float Size = 22;  // of the letters, in units
  bool Bold = false;
  engine::Color Color;
  float Width = 0;  // where lines break; 0: never
  float LineHeight = 1.2f;
  enum class Side { Left, Center, Right } Align = Side::Left;
  bool Tags = true, Capitals = false;
};

/// A text ready to be drawn: the top of the first line is at y 0, lines go down.
struct TextLayout {
  struct Glyph {
    const Texture* texture;
    glm::vec2 from, to, textureFrom, textureTo;
    Color color;
    bool isTagged;  // the colour comes from a tag, not from the style
    size_t letter;  // index among the text's code points, without tags
  };
  std::vector<Glyph> glyphs;
  std::vector<glm::vec2> cursors;  // positions on the baseline, before each letter and after the last
  glm::vec2 size{0};
  int lines = 0;
  std::vector<std::shared_ptr<const Texture>> sheets;  // keep the glyphs' textures alive

  /// `scale` is how many pixels a unit takes. Letters are drawn sharp at that size.
  static TextLayout Make(const std::string& text, const TextStyle& style, float scale = 1);
  /// The text without its tags.
  static std::string Plain(const std::string& text);
};

}  // namespace engine
