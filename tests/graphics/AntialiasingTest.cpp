#include <gtest/gtest.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/Antialiasing.hpp"

namespace engine {

TEST(Antialiasing, SoftensStepsAndLeavesTheRestSharp) {
  Window::Open({.Offscreen = true});
  constexpr int kWidth = 150, kHeight = 70, kStep = 10;
  constexpr std::uint32_t kDark = 0xff102030, kBright = 0xffc0d0e0;  // their red is 0x10 and 0xc0
  const auto edge = [](int y) { return 60 + y / kStep; };
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x) pixels.push_back(x < edge(y) ? kDark : kBright);
  const FrameBuffer drawn({kWidth, kHeight}, FrameBuffer::Kind::Screen);
  drawn.Color()->WriteRows(0, kHeight, pixels.data());

  Antialiasing antialiasing;
  Bitmap smooth = antialiasing.Smooth(drawn).Read();
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x) {
      const bool isBelowStep = y % kStep == kStep - 1 && y < kHeight - 1 && x == edge(y);
      const bool isAboveStep = y % kStep == 0 && y > 0 && x == edge(y) - 1;
      const double mixed = isBelowStep ? -0.3 : isAboveStep ? 0.3 : 0;
      EXPECT_NEAR(*smooth.At(x, y), (x < edge(y) ? 0x10 : 0xc0) + mixed * 0xb0, mixed != 0) << x << ' ' << y;
    }
}

}  // namespace engine
