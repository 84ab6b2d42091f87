#include <gtest/gtest.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/graphics/Gl.hpp"

namespace engine {

Bitmap Chessboard(int width, int height) {
  Bitmap picture{width, height, std::vector<std::uint8_t>(4 * size_t(width) * height, 255)};
  for (int y = 0; y < height; ++y)
    for (int x = (y + 1) % 2; x < width; x += 2) picture.At(x, y)[1] = 0;
  return picture;
}

TEST(Bitmap, SurvivesItsFileFormats) {
  Bitmap picture = Chessboard(5, 3);
  picture.At(4, 0)[3] = 90;
  const std::string png = picture.Png();
  EXPECT_EQ(Bitmap::Decode(png).pixels, picture.pixels);
  Bitmap grey{16, 8, std::vector<std::uint8_t>(16 * 8 * 4, 255)};
  for (int x = 0; x < 16; ++x) std::fill_n(grey.At(x, 7), 3, 40);  // the topmost row
  Bitmap read = Bitmap::Decode(grey.Jpeg());
  ASSERT_EQ(read.height, 8);
  EXPECT_LT(read.At(3, 7)[0], 80);
  EXPECT_GT(read.At(3, 0)[0], 230);
}

TEST(Bitmap, RefusesWhatIsNoPictureOrTooLarge) {
  std::string png = Chessboard(5, 3).Png();
  EXPECT_TRUE(Bitmap::Decode("").IsEmpty());
  EXPECT_TRUE(Bitmap::Decode("GIF89a, or so it says").IsEmpty());
  EXPECT_TRUE(Bitmap::Decode(png.substr(0, 30)).IsEmpty());
  png[18] = 127;  // 32 thousand pixels wide
  EXPECT_TRUE(Bitmap::Decode(png).IsEmpty());
  std::string jpeg = Chessboard(8, 8).Jpeg();
  jpeg[jpeg.find("\xff\xc0") + 5] = 127;
  EXPECT_TRUE(Bitmap::Decode(jpeg).IsEmpty());
}

TEST(Sprite, ComesFromTheAtlasOrStandsAlone) {
  Window::Open({.Offscreen = true});
  const SpriteRef panel = FindSprite("panel");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->border, glm::vec4(40));
  EXPECT_FALSE(FindSprite("no such sprite"));
  EXPECT_EQ(MissingSprite()->name, "missing");
  const SpriteRef own = MakeSprite("photo", Chessboard(4, 2));
  EXPECT_EQ(own->size, glm::vec2(4, 2));
  EXPECT_NE(own->texture->Id(), panel->texture->Id());
}

}  // namespace engine
