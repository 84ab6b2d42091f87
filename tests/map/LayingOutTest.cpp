// Curves and boats' paths, which help to lay out the map, and the zoom of the map's camera.
#include <gmock/gmock.h>

#include "engine/graphics/Effects.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/map/BezierPath.hpp"
#include "game/map/LocationMap.hpp"
#include "game/map/PathMaker.hpp"
#include "tests/scene/Authoring.hpp"
#include "tests/startup/GameFixture.hpp"

namespace laying_out_test {

using namespace game;
using namespace game::map;

TEST(CurvedPath, LaysPointsEvenlyAndBendsWithItsAnchors) {
  Path path;
  path.SetAutoSetControlPoints(true);
  path.AddSegment({3, 2});
  // A new path has one segment; adding makes two and splitting three.
  path.SplitSegment({0, 1}, 0);
  ASSERT_EQ(path.NumSegments(), 3);
  const std::vector<glm::vec2> points = path.CalculateEvenlySpacedPoints(0.25f);
  // At least 17 points, so the loop checks 16 gaps of 0.25, or 4 units of curve.
  ASSERT_GT(points.size(), 16);
  for (size_t i = 1; i < points.size(); ++i) EXPECT_NEAR(glm::distance(points[i - 1], points[i]), 0.25, 0.02);

  path.SetClosed(true);
  EXPECT_EQ(path.NumSegments(), 4);
  EXPECT_EQ(path[-1], path[path.NumPoints() - 1]);
  // Three of the four segments remain, and opening the path takes away the closing one. The first
  // anchor goes with its segment, so the one from the split comes first.
  path.DeleteSegment(0);
  path.SetClosed(false);
  EXPECT_EQ(path.NumSegments(), 2);
  EXPECT_EQ(path[0], glm::vec2(0, 1));

  path.SetAutoSetControlPoints(false);
  // Anchors stand at every third index, so 3 is one, and 2 and 4 are its controls. With 2 right
  // below it, 4 must come to lie right above.
  path.MovePoint(2, path[3] + glm::vec2(0, -1));  // the anchor's other control turns to the other side
  EXPECT_NEAR(path[4].x, path[3].x, 1e-5);
  EXPECT_GT(path[4].y, path[3].y);
  // A step of zero would never reach the end, so a single point is the answer.
  EXPECT_EQ(path.CalculateEvenlySpacedPoints(0).size(), 1);
}

struct OnTheMap : GameFixture {
  OnTheMap() {
    Enter("Game");
    Get<MapIslandGenerator>().Show(true);
  }
};

TEST_F(OnTheMap, BoatsSailFromAnywhereToEverywhere) {
  auto& maker = *engine::World::Find<PathMaker>();
  const auto count = [&] { return maker.Owner().FindAllBelow<PathView>().size(); };
  maker.StartToAll({core::MapPointType::Island, 2});
  const size_t all = count();
  EXPECT_GT(all, 10);
  for (const PathView* const path : maker.Owner().FindAllBelow<PathView>())
    EXPECT_GE(path->Owner().Find<engine::Line>()->Points.size(), 2);
  maker.StartToEnd({core::MapPointType::Island, 2}, {core::MapPointType::PlayerAnchor, 1});
  Play(0.1);
  EXPECT_EQ(count(), 1);
}

TEST_F(OnTheMap, TwoFingersBringTheSeaNearer) {
  CameraMover& camera = Get<MapIslandGenerator>().View().Mover();
  const float before = camera.Zoom();
  engine::Input::PressFinger(1, {450, 300}, true);
  engine::Input::PressFinger(2, {550, 300}, true);
  engine::Input::BeginFrame();
  // The first update with two fingers changes nothing, as there is no earlier distance to compare.
  // The distance then grows from 100 to 200, and a tenth of that growth comes off the zoom.
  camera.UpdateZoom();
  EXPECT_EQ(camera.Zoom(), before);
  engine::Input::MoveFinger(1, {400, 300});
  engine::Input::MoveFinger(2, {600, 300});
  engine::Input::BeginFrame();
  camera.UpdateZoom();
  EXPECT_NEAR(camera.Zoom(), before - 10, 0.01);
  // Far beyond the limit, so the zoom stops there, and ZoomMax has to lead to the same value.
  camera.IncZoom(1000);
  const float farthest = camera.Zoom();
  camera.ZoomMin();
  EXPECT_LT(camera.Zoom(), before);
  camera.ZoomMax();
  EXPECT_EQ(camera.Zoom(), farthest);
  // The fingers are global state and must not stay down for the next test.
  engine::Input::ReleaseAll();
}

}  // namespace laying_out_test
