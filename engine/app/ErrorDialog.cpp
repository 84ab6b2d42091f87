// The window that shows an error that ends the program. It needs no graphics driver, and has letters that the
// window library's own message box lacks.
#include <SDL.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <stdexcept>

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Fonts.hpp"
#include "engine/scene/Asset.hpp"

namespace engine {
namespace {

// In pixels.
constexpr int kLetter = 20, kLine = 30, kEdge = 32, kWidest = 620;
constexpr SDL_Rect kButton{0, 0, 140, 44};
constexpr SDL_Color kPaper{35, 81, 105, 255}, kInk{246, 241, 230, 255}, kSun{255, 184, 54, 255},
    kShade{20, 50, 63, 255};

class Pencil {
 public:
  Pencil() {
    const auto& fontFiles = Asset<fonts::FontList>("Fonts").regular;
    FT_Library library;
    if (fontFiles.empty() || FT_Init_FreeType(&library) != 0 ||
        FT_New_Face(library, fontFiles.front().c_str(), 0, &_face) != 0)
      throw std::runtime_error("there is no font");
    FT_Set_Pixel_Sizes(_face, 0, kLetter);
  }

  int Width(std::u32string_view text) {
    int width = 0;
    for (const char32_t letter : text)
      if (FT_Load_Char(_face, letter, FT_LOAD_DEFAULT) == 0) width += _face->glyph->advance.x >> 6;
    return width;
  }

  void Write(SDL_Surface& paper, std::u32string_view text, int x, int baseline, const SDL_Color& ink) {
    for (const char32_t letter : text) {
      if (FT_Load_Char(_face, letter, FT_LOAD_RENDER) != 0) continue;
      const FT_GlyphSlot glyph = _face->glyph;
      const int width = static_cast<int>(glyph->bitmap.width), height = static_cast<int>(glyph->bitmap.rows);
      SDL_Surface* const drawn = SDL_CreateRGBSurfaceWithFormat(0, std::max(1, width), std::max(1, height),
                                                                32, SDL_PIXELFORMAT_RGBA32);
      for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) {
          const Uint8 pixel[] = {ink.r, ink.g, ink.b,
                                 glyph->bitmap.buffer[row * glyph->bitmap.pitch + column]};
          std::copy_n(pixel, 4, static_cast<Uint8*>(drawn->pixels) + row * drawn->pitch + 4 * column);
        }
      SDL_Rect place{x + glyph->bitmap_left, baseline - glyph->bitmap_top, width, height};
      if (width > 0) SDL_BlitSurface(drawn, nullptr, &paper, &place);
      SDL_FreeSurface(drawn);
      x += static_cast<int>(glyph->advance.x >> 6);
    }
  }

 private:
  FT_Face _face;
};

/// Breaks a text where a word would reach out of the window.
std::vector<std::u32string> Lines(const std::string& text, Pencil& pencil) {
  std::vector<std::u32string> lines(1);
  std::u32string word;
  for (const char32_t letter : CodePoints(text + "\n")) {
    word += letter;
    if (letter != ' ' && letter != '\n') continue;
    word.pop_back();
    if (!lines.back().empty() && pencil.Width(lines.back() + U' ' + word) > kWidest) lines.emplace_back();
    lines.back() += (lines.back().empty() ? U"" : U" ") + word;
    word.clear();
    if (letter == '\n') lines.emplace_back();
  }
  lines.pop_back();
  return lines;
}

void Fill(SDL_Surface& paper, const SDL_Rect& area, const SDL_Color& color) {
  SDL_FillRect(&paper, &area, SDL_MapRGB(paper.format, color.r, color.g, color.b));
}

void Draw(SDL_Surface& paper, const std::vector<std::u32string>& lines, Pencil& pencil) {
  Fill(paper, {0, 0, paper.w, paper.h}, kPaper);
  int baseline = kEdge + kLetter;
  for (const std::u32string& line : lines) {
    pencil.Write(paper, line, kEdge, baseline, kInk);
    baseline += kLine;
  }
  const SDL_Rect button{(paper.w - kButton.w) / 2, paper.h - kEdge - kButton.h, kButton.w, kButton.h};
  Fill(paper, button, kSun);
  constexpr std::u32string_view kOk = U"OK";
  pencil.Write(paper, kOk, (paper.w - pencil.Width(kOk)) / 2, button.y + (kButton.h + kLetter * 3 / 4) / 2,
               kShade);
}

bool IsAnswer(const SDL_Event& event) {
  const bool isClosed = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE;
  return isClosed || event.type == SDL_QUIT || event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONUP;
}

void Show(const std::string& text) {
  Pencil pencil;
  const std::vector<std::u32string> lines = Lines(text, pencil);
  const int height = 3 * kEdge + static_cast<int>(lines.size()) * kLine + kButton.h;
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_Window* const window = SDL_CreateWindow("Poldra", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                              kWidest + 2 * kEdge, height, SDL_WINDOW_ALWAYS_ON_TOP);
  SDL_Event event{};
  while (window != nullptr && !device::IsQuitting() && !IsAnswer(event)) {
    if (SDL_Surface* const paper = SDL_GetWindowSurface(window)) Draw(*paper, lines, pencil);
    SDL_UpdateWindowSurface(window);
    if (SDL_WaitEventTimeout(&event, 500) == 0) event = {};
  }
  if (window != nullptr) SDL_DestroyWindow(window);
}

}  // namespace

void device::ShowError(const std::string& text) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return;  // without a screen only the log has the error
  try {
    Show(text);
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
}

}  // namespace engine
