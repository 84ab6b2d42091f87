#include "engine/graphics/Fonts.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ft.h>
#include <hb.h>

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/base/Log.hpp"
#include "engine/graphics/Gl.hpp"
#include "engine/scene/Asset.hpp"

namespace engine::fonts {
namespace {

constexpr int kSheet = 1024;    // pixels a side
constexpr size_t kSheets = 12;  // more than one screen ever needs; once all are full, new ones replace them
constexpr int kGap = 1;         // pixels around each letter, so that its neighbours don't show at its edges

/// Fits letters to whole pixels only vertically: they keep their widths, and stand sharply on their line.
constexpr int kHinting = FT_LOAD_TARGET_LIGHT;

struct Face {
  FT_Face face;
  hb_font_t* shaper;
  int size = 0;

  void SetSize(int pixels) {
    if (size == pixels) return;
    size = pixels;
    FT_Set_Pixel_Sizes(face, 0, pixels);
    hb_ft_font_changed(shaper);
  }
};

struct Sheet {
  std::shared_ptr<Texture> texture;
  int x = kGap, y = kGap, row = 0;
};

struct GlyphCache {
  std::vector<Face> faces;
  std::vector<int> regular, bold;
  std::vector<Sheet> sheets;
  std::map<std::tuple<int, int, bool, bool, unsigned>, GlyphImage> images;
  hb_buffer_t* buffer = hb_buffer_create();

  GlyphCache() {
    FT_Library library;
    if (FT_Init_FreeType(&library) != 0) throw std::runtime_error("letters can't be drawn");
    const auto& list = Asset<FontList>("Fonts");
    std::map<std::string, int> known;
    const auto open = [&](const std::vector<std::string>& files, std::vector<int>& order) {
      for (const std::string& file : files) {
        auto font = known.find(file);
        if (font == known.end()) {
          FT_Face face;
          if (FT_New_Face(library, file.c_str(), 0, &face) != 0) {
            LogWarning("settings/Fonts.json: " + file + " is no font; some letters may be missing");
            continue;
          }
          hb_font_t* const shaper = hb_ft_font_create_referenced(face);
          hb_ft_font_set_load_flags(shaper, kHinting);
          font = known.emplace(file, faces.size()).first;
          faces.push_back({face, shaper});
        }
        order.push_back(font->second);
      }
    };
    open(list.regular, regular);
    open(list.bold, bold);
    if (bold.empty()) bold = regular;
    if (regular.empty()) throw std::runtime_error("settings/Fonts.json names no font that can be opened");
  }
};

GlyphCache& TheGlyphCache() {
  static GlyphCache& cache = *new GlyphCache;  // never freed, as the window may close first
  return cache;
}

/// Reserves room for a glyph of this size. Returns its sheet and its lower left corner there.
std::pair<Sheet*, glm::ivec2> Reserve(GlyphCache& cache, const glm::ivec2& size) {
  for (Sheet& sheet : cache.sheets) {
    if (sheet.x + size.x + kGap > kSheet && sheet.y + sheet.row + size.y + kGap <= kSheet) {
      sheet.x = kGap;
      sheet.y += sheet.row + kGap;
      sheet.row = 0;
    }
    if (sheet.x + size.x + kGap > kSheet || sheet.y + size.y + kGap > kSheet) continue;
    const glm::ivec2 place(sheet.x, sheet.y);
    sheet.x += size.x + kGap;
    sheet.row = std::max(sheet.row, size.y);
    return {&sheet, place};
  }
  if (cache.sheets.size() == kSheets) {  // texts that are still shown keep their old sheets alive
    cache.sheets.clear();
    cache.images.clear();
  }
  const Bitmap empty{kSheet, kSheet, std::vector<std::uint8_t>(4 * kSheet * kSheet)};
  cache.sheets.push_back({std::make_shared<Texture>(glm::ivec2(kSheet), Texture::Kind::Alpha)});
  cache.sheets.back().texture->Write({0, 0}, empty);
  return Reserve(cache, size);
}

Bitmap ToBitmap(const FT_Bitmap& bitmap) {
  Bitmap picture{static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}};
  picture.pixels.assign(4 * static_cast<size_t>(picture.width) * picture.height, 255);
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      picture.At(x, picture.height - 1 - y)[3] = bitmap.buffer[y * bitmap.pitch + x];
  return picture;
}

}  // namespace

int FontOf(char32_t letter, bool bold, int wanted) {
  const GlyphCache& cache = TheGlyphCache();
  const auto has = [&](int font) { return FT_Get_Char_Index(cache.faces[font].face, letter) != 0; };
  const std::vector<int>& fonts = bold ? cache.bold : cache.regular;
  if (wanted >= 0 && has(wanted)) return wanted;
  for (const int font : fonts)
    if (has(font)) return font;
  return fonts.front();
}

bool IsOnlyRegular(int font) {
  const std::vector<int>& fonts = TheGlyphCache().regular;
  return std::find(fonts.begin(), fonts.end(), font) != fonts.end();
}

std::vector<ShapedGlyph> Shape(std::u16string_view text, int from, int to, const GlyphStyle& style,
                               bool rightToLeft) {
  GlyphCache& cache = TheGlyphCache();
  Face& face = cache.faces[style.font];
  face.SetSize(style.size);
  hb_buffer_clear_contents(cache.buffer);
  hb_buffer_add_utf16(cache.buffer, reinterpret_cast<const std::uint16_t*>(text.data()),
                      static_cast<int>(text.size()), from, to - from);
  hb_buffer_guess_segment_properties(cache.buffer);
  hb_buffer_set_direction(cache.buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_shape(face.shaper, cache.buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(cache.buffer, &count);
  const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(cache.buffer, &count);
  std::vector<ShapedGlyph> shaped;
  shaped.reserve(count);
  for (unsigned index = 0; index < count; ++index)
    shaped.push_back({infos[index].codepoint, static_cast<int>(infos[index].cluster),
                      glm::vec2(places[index].x_offset, places[index].y_offset) / 64.f,
                      places[index].x_advance / 64.f});
  return shaped;
}

const GlyphImage& Draw(unsigned glyph, const GlyphStyle& style) {
  GlyphCache& cache = TheGlyphCache();
  const std::tuple key{style.font, style.size, style.italic, style.heavy, glyph};
  if (const auto known = cache.images.find(key); known != cache.images.end()) return known->second;

  Face& face = cache.faces[style.font];
  face.SetSize(style.size);
  GlyphImage image;
  const FT_GlyphSlot slot = face.face->glyph;
  if (FT_Load_Glyph(face.face, glyph, kHinting) == 0) {
    if (slot->format == FT_GLYPH_FORMAT_OUTLINE) {
      constexpr FT_Matrix kSlant{0x10000, 0x3333, 0, 0x10000};
      if (style.italic) FT_Outline_Transform(&slot->outline, &kSlant);
      if (style.heavy) FT_Outline_Embolden(&slot->outline, style.size * 64 / 20);
    }
    FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    const glm::ivec2 size(slot->bitmap.width, slot->bitmap.rows);
    if (size.x > 0 && size.y > 0 && size.x < kSheet - 2 * kGap && size.y < kSheet - 2 * kGap) {
      const auto [sheet, place] = Reserve(cache, size);
      sheet->texture->Write(place, ToBitmap(slot->bitmap));
      image.sheet = sheet->texture;
      image.from = {slot->bitmap_left, slot->bitmap_top - size.y};
      image.to = image.from + glm::vec2(size);
      image.textureFrom = glm::vec2(place) / float(kSheet);
      image.textureTo = glm::vec2(place + size) / float(kSheet);
    }
  }
  return cache.images[key] = std::move(image);
}

}  // namespace engine::fonts
