#include <gtest/gtest.h>

#include "engine/graphics/Portrait.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

namespace engine {
namespace {

constexpr int kSide = 40;

struct Portraits : testing::Test {
  ~Portraits() override { World::Clear(true); }

  void Take(const std::string& parts) {
    picture = Draw(Pose::Of(TemplateFromText(R"({"Model": {"Parts": [)" + parts + "]}}")), kSide);
  }
  /// The pixels that are mostly red, green or blue. Places are counted from the lower left.
  struct Patch {
    int count = 0;
    glm::vec2 middle{0}, least{kSide}, most{0};
  };
  Patch Find(int channel) {
    Patch patch;
    for (int y = 0; y < kSide; ++y)
      for (int x = 0; x < kSide; ++x) {
        const std::uint8_t* const pixel = picture.At(x, y);
        if (pixel[3] < 250 || pixel[channel] < 1.5 * pixel[(channel + 1) % 3] ||
            pixel[channel] < 1.5 * pixel[(channel + 2) % 3])
          continue;
        const glm::vec2 place(x, y);
        patch.middle = (patch.middle * float(patch.count) + place) / float(patch.count + 1);
        ++patch.count;
        patch.least = glm::min(patch.least, place);
        patch.most = glm::max(patch.most, place);
      }
    return patch;
  }

  Bitmap picture;
};

TEST_F(Portraits, ShowTheFrontAndTheTopOnNothing) {
  Take(R"({"Kind": "Box", "At": [0, 0, 0.5], "Size": [1, 1, 0.02], "Color": "#FF0000"},
          {"Kind": "Box", "At": [0, 0.5, 0], "Size": [1, 0.02, 1], "Color": "#00FF00"},
          {"Kind": "Box", "At": [0, 0, -0.5], "Size": [1, 1, 0.02], "Color": "#0000FF"},
          {"Kind": "Box", "At": [0, -0.5, 0], "Size": [1, 0.02, 1], "Color": "#0000FF"},
          {"Kind": "Box", "At": [-0.5, 0, 0], "Size": [0.02, 1, 1], "Color": "#FFFFFF"},
          {"Kind": "Box", "At": [0.5, 0, 0], "Size": [0.02, 1, 1], "Color": "#0000FF"})");
  const Patch front = Find(0), top = Find(1);
  EXPECT_GT(front.count, 100);
  EXPECT_GT(top.count, 50);
  EXPECT_LT(Find(2).count, 10);  // the blue sides face away
  EXPECT_GT(top.middle.y, front.middle.y);
  for (const int x : {0, kSide - 1})
    for (const int y : {0, kSide - 1}) EXPECT_EQ(picture.At(x, y)[3], 0);
}

TEST_F(Portraits, LayLongThingsAcrossTheWholePicture) {
  Take(R"({"Kind": "Cylinder", "At": [0, 0.5, 0], "Size": [0.3, 1, 0.3], "Color": "#FF0000"},
          {"Kind": "Cylinder", "At": [0, -0.5, 0], "Size": [0.3, 1, 0.3], "Color": "#0000FF"})");
  const Patch upper = Find(0), lower = Find(2);
  EXPECT_GT(upper.middle.x, lower.middle.x + kSide / 5);
  EXPECT_GT(upper.middle.y, lower.middle.y + kSide / 5);
  EXPECT_NEAR(upper.most.x - lower.least.x, 0.8 * kSide, 3);
}

}  // namespace
}  // namespace engine
