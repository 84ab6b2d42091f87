#include <gmock/gmock.h>

#include "game/core/MathUtils.hpp"

namespace math_test {

using namespace game::core;
using glm::vec2;
using testing::ElementsAre;

TEST(MathUtils, KnowsAnglesLinesAndPolygons) {
  EXPECT_FLOAT_EQ(MathUtils::PointDirection({0, 0}, {0, -1}), 270);
  EXPECT_NEAR(MathUtils::SetAngle(350, 20, 5), 355, 1e-3);
  EXPECT_NEAR(MathUtils::GetAngle(0, 170), 10, 1e-3);
  const std::vector<vec2> corner{{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}};
  EXPECT_TRUE(MathUtils::ContainsPoint(corner, {0.5f, 3}));
  EXPECT_FALSE(MathUtils::ContainsPoint(corner, {2, 2}));
  EXPECT_EQ(MathUtils::LineIntersect({0, 0, 0}, {1, 0, 0}, {5, 0, 3}, {0, 0, 1}), glm::vec3(5, 0, 0));
  EXPECT_FALSE(MathUtils::LineIntersect({0, 0, 0}, {1, 0, 0}, {5, 1, 3}, {0, 0, 1}));
  EXPECT_EQ(MathUtils::Parse("12x", 7), 7);
}

TEST(ConvexHull, WindsAroundThePoints) {
  EXPECT_THAT(ConvexHull::Around({{1, 1}, {0, 0}, {2, 0}, {2, 2}, {0.5f, 1.5f}, {0, 2}}),
              testing::UnorderedElementsAre(vec2(0, 0), vec2(0, 0), vec2(2, 0), vec2(2, 2), vec2(0, 2)));
}

struct Gull {
  vec2 place;
  vec2 GetPosition() const { return place; }
};

TEST(QuTree, FindsWhatIsNear) {
  QuTree<Gull> tree({0, 0, 16, 16}, 2, 3);
  std::vector<Gull> gulls;
  for (int index = 0; index < 16; ++index) gulls.push_back({{index, index}});
  for (Gull& gull : gulls) tree.Insert(&gull);
  EXPECT_THAT(tree.RetrieveObjectsInArea({3, 3, 2, 2}), testing::UnorderedElementsAre(&gulls[3], &gulls[4]));
  tree.Remove(&gulls[3]);
  EXPECT_EQ(tree.Count({0, 0, 16, 16}), 15);
}

}  // namespace math_test
