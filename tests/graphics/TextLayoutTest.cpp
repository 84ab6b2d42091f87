#include <gmock/gmock.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/TextLayout.hpp"

namespace engine {

struct TextLayoutTest : testing::Test {
  TextLayoutTest() { Window::Open({.Offscreen = true}); }
};

TEST_F(TextLayoutTest, TagsNestAndWhatIsNoTagIsShown) {
  const TextLayout layout =
      TextLayout::Make("a<color=#ff0000>b<size=44>c</size><color=blue>d</color></color>e", {.Size = 22});
  ASSERT_EQ(layout.glyphs.size(), 5);
  const Color red{1, 0, 0}, blue{0, 0, 1};
  EXPECT_EQ(layout.glyphs[1].color, red);
  EXPECT_EQ(layout.glyphs[2].color, red);
  EXPECT_EQ(layout.glyphs[3].color, blue);
  EXPECT_FALSE(layout.glyphs[4].isTagged);
  const auto height = [&](size_t glyph) { return layout.glyphs[glyph].to.y - layout.glyphs[glyph].from.y; };
  EXPECT_GT(height(2), 1.7f * height(0));

  const char* const kCases[][2] = {{"3 < 5 and 7 > 5", "3 < 5 and 7 > 5"},
                                   {"<foo>x</foo>", "<foo>x</foo>"},
                                   {"<color=nothing>x</b>", "<color=nothing>x</b>"},
                                   {"<b>open", "open"},
                                   {"<size=-3>x", "<size=-3>x"},
                                   {"<b", "<b"}};
  for (const auto& [text, shown] : kCases) EXPECT_EQ(TextLayout::Plain(text), shown);
}

TEST_F(TextLayoutTest, LinesBreakWhereTheLanguageAllowsIt) {
  const struct {
    const char* text;
    float width;
    int lines;
  } kCases[] = {
      {"one two", 0, 1},
      {"one two", 60, 2},
      {"one\n\ntwo\n", 0, 4},
      {"unbreakable", 50, 3},               // wider than the line: breaks between letters
      {"天地玄黃宇宙洪荒", 22 * 4 + 2, 2},  // no spaces: breaks between any two characters
      {"ภาษาไทยง่ายนิดเดียว", 130, 2},         // no spaces: breaks between words
      {"", 100, 0},
  };
  for (const auto& [text, width, lines] : kCases) {
    const TextLayout layout = TextLayout::Make(text, {.Size = 22, .Width = width});
    EXPECT_EQ(layout.lines, lines) << text;
    if (width > 0) EXPECT_LE(layout.size.x, width + 1) << text;
  }
  const TextLayout name = TextLayout::Make("A\a\x1bnn\x7f", {.Size = 22});
  EXPECT_EQ(name.size.x, TextLayout::Make("Ann", {.Size = 22}).size.x) << "controls take no room";
  EXPECT_EQ(name.glyphs.size(), 3u);
  const TextLayout free = TextLayout::Make("Hook the debris", {.Size = 22});
  EXPECT_EQ(TextLayout::Make("Hook the debris", {.Size = 22, .Width = free.size.x}).lines, 1);
}

TEST_F(TextLayoutTest, CursorsStandBeforeEveryLetter) {
  const TextLayout latin = TextLayout::Make("<b>Да</b>水\nx", {});
  ASSERT_EQ(latin.cursors.size(), 6);
  EXPECT_EQ(latin.cursors[0].x, 0);
  EXPECT_LT(latin.cursors[1].x, latin.cursors[2].x);
  EXPECT_LT(latin.cursors[2].x, latin.cursors[3].x);
  EXPECT_EQ(latin.cursors[4].x, 0);
  EXPECT_LT(latin.cursors[4].y, latin.cursors[3].y);
  EXPECT_EQ(latin.glyphs.back().letter, 4);

  const TextLayout arabic = TextLayout::Make("سر 12", {});
  EXPECT_GT(arabic.cursors[0].x, arabic.cursors[1].x);
  EXPECT_LT(arabic.cursors[3].x, arabic.cursors[1].x);
  EXPECT_LT(arabic.cursors[3].x, arabic.cursors[4].x);
  EXPECT_EQ(TextLayout::Make("", {}).cursors.size(), 1);
}

TEST_F(TextLayoutTest, StandsToTheSideAskedForAtEveryScale) {
  for (const float scale : {1.f, 1.5f, 2.f}) {
    const TextLayout layout =
        TextLayout::Make("fish", {.Size = 20, .Width = 200, .Align = TextStyle::Side::Right}, scale);
    EXPECT_NEAR(layout.cursors.back().x, 200, 1);
    EXPECT_NEAR(layout.size.y, 24, 1);
  }
}

}  // namespace engine
