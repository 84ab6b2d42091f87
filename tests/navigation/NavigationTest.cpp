#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/navigation/GridGraph.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/World.hpp"
#include "tests/TempFolder.hpp"

namespace navigation_test {

using namespace engine;
using testing::IsEmpty;

struct Navigation : testing::Test {
  ~Navigation() override {
    World::Clear(true);
    LastingValue::ResetAll();
  }
  static Object& MakeBox(const glm::vec3& at, const glm::vec3& size) {
    Object& object = Object::Make("Box");
    object.SetPosition(at);
    object.Add<BoxCollider>().SetSize(size);
    return object;
  }
  static float Length(const std::vector<glm::vec3>& route) {
    float length = 0;
    for (size_t index = 1; index < route.size(); ++index)
      length += glm::distance(route[index - 1], route[index]);
    return length;
  }
  static constexpr Box kPlace{{0, 2, 0}, {10, 5, 10}};
};

TEST_F(Navigation, BoatsSailAroundLandAndCutNoCorners) {
  MakeBox({0, 0, 0}, {1.9, 1, 7.9});
  const GridGraph grid = GridGraph::Scan({{0, 0, 0}, {5, 1, 5}}, 1, LayerMask::All());
  EXPECT_FALSE(grid.IsFree({0.5, 0, 0.5}));
  EXPECT_FALSE(grid.IsFree({0.5, 0, 7}));
  const auto route = grid.FindPath({-3, 0, 0}, {3, 0, 0});
  ASSERT_FALSE(route.empty());
  EXPECT_EQ(route.front(), glm::vec3(-2.5, 0, 0.5));
  EXPECT_EQ(route.back(), glm::vec3(3.5, 0, 0.5));
  for (size_t index = 1; index < route.size(); ++index) {
    const glm::vec3 &one = route[index - 1], &next = route[index];
    EXPECT_LT(glm::distance(one, next), 1.5);
    EXPECT_TRUE(grid.IsFree({one.x, 0, next.z}) && grid.IsFree({next.x, 0, one.z}));
  }
  // The way first leaves the land.
  EXPECT_EQ(grid.FindPath({0, 0, 0.5}, {-3, 0, 0}).front(), glm::vec3(-1.5, 0, 0.5));

  MakeBox({0, 0, 0}, {1.9, 1, 10});
  EXPECT_THAT(GridGraph::Scan({{0, 0, 0}, {5, 1, 5}}, 1, LayerMask::All()).FindPath({-3, 0, 0}, {3, 0, 0}),
              IsEmpty());
}

TEST_F(Navigation, AgentsGoAroundWallsAndUpLinks) {
  MakeBox({0, -0.5, 0}, {20, 1, 20});
  MakeBox({0, 1, 2}, {1, 2, 16});
  MakeBox({6, 1.5, 6}, {6, 3, 6});  // a roof that only a ladder leads to
  Object& player = Object::Make("Player");
  player.SetPosition({-5, 1, 0});
  player.SetLayer(1);
  player.Add<CharacterController>();  // characters are no obstacles, as they move on
  const auto mesh = NavMesh::Build(kPlace);
  ASSERT_FALSE(mesh->IsEmpty());
  EXPECT_NEAR(glm::distance(*mesh->Nearest({-5, 0.5, 0}), {-5, 0, 0}), 0, 0.01);
  EXPECT_FALSE(mesh->Nearest({6, 1, 6}, 1));  // nobody stands inside the house

  const auto route = mesh->FindPath({-5, 0, 0}, {5, 0, 0});
  ASSERT_GE(route.size(), 3u);
  EXPECT_NEAR(route.back().x, 5, 0.01);
  EXPECT_NEAR(Length(route), 2 * std::hypot(4.5, 6.4) + 1, 0.7);
  for (const glm::vec3& point : route) {
    EXPECT_NEAR(point.y, 0, 0.01);
    EXPECT_THAT(physics::OverlapSphere(point + glm::vec3(0, 0.5, 0), 0.2, LayerMask(1)), IsEmpty());
  }
  const glm::vec3 corner = route[1], shortOfIt = corner + glm::vec3(0, 0, 0.01);
  EXPECT_NEAR(glm::distance(mesh->FindPath(shortOfIt, {5, 0, 0})[1], corner), 0, 0.003);

  const glm::vec3 roof(6, 3, 6);
  EXPECT_LT(mesh->FindPath({5, 0, 0}, roof).back().y, 1);
  mesh->AddLink({5, 0, 2.5}, {5, 3, 3.5});
  EXPECT_NEAR(glm::distance(mesh->FindPath({5, 0, 0}, roof).back(), roof), 0, 0.1);
  EXPECT_EQ(mesh->FindPath(roof, {5, 0, 0}).back().y, 0);

  const TempFolder folder;
  mesh->Save(folder / "house.json");
  const auto loaded = NavMesh::Load(folder / "house.json");
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->FindPath({-5, 0, 0}, roof), mesh->FindPath({-5, 0, 0}, roof));
  EXPECT_FALSE(NavMesh::Load(folder / "nothing.json"));
  files::Write(folder / "broken.json",
               R"({"CellSize": 1, "CellHeight": 1, "Polygons": [1,2,3,0,0,0,0,0,0,0,0,0]})");
  EXPECT_FALSE(NavMesh::Load(folder / "broken.json"));
}

TEST_F(Navigation, MeshesThatLackCornersOrTrianglesAreRefused) {
  const std::string start =
      R"({"CellSize": 1, "CellHeight": 1, "Corners": [0,0,0, 0,0,9, 9,0,9], "PieceCorners": [0,0,0, 0,0,9, 9,0,9],
          "PieceTriangles": [0,1,2,0], "Polygons": [0,1,2,65535,65535,65535, 65535,65535,65535,65535,65535,65535],)";
  const TempFolder folder;
  const auto load = [&](const std::string& pieces) {
    files::Write(folder / "triangle.json", start + R"("Pieces": )" + pieces + "}");
    return NavMesh::Load(folder / "triangle.json");
  };
  EXPECT_TRUE(load("[0,3,0,1]"));
  for (const char* pieces : {"[1,3,0,1]", "[0,3,1,1]", "[4294967293,3,0,1]", "[0,3,4294967295,1]"})
    EXPECT_FALSE(load(pieces)) << pieces;
}

TEST_F(Navigation, RoutesLieOnUnevenGround) {
  MakeBox({0, -0.5, 0}, {20, 1, 20});
  MakeBox({0, 0, 0}, {6, 3, 4}).SetAngles({0, 0, 30});
  const auto route = NavMesh::Build(kPlace)->FindPath({-6, 0, 0}, {0.5, 2, 0});
  EXPECT_GT(route.back().y, 1.9);
  for (size_t index = 1; index < route.size(); ++index) {
    const glm::vec3 between = (route[index - 1] + route[index]) / 2.f;
    EXPECT_NEAR(physics::Raycast({between + glm::vec3(0, 5, 0), {0, -1, 0}})->point.y, between.y, 0.15);
  }
}

TEST_F(Navigation, RoutesOverAHillPassWhereOneStands) {
  MakeBox({0, -0.5, 0}, {20, 1, 20});
  Object& hill = Object::Make("Hill");
  hill.SetPosition({0, -7, 0});
  hill.Add<SphereCollider>().Set(glm::vec3(0), 10);
  const auto mesh = NavMesh::Build(kPlace);
  for (const glm::vec3& to : {glm::vec3(9, 0, 2), {2, 0, 9}, {-6, 0, 8}})
    for (const glm::vec3& point : mesh->FindPath({-9, 0, -3}, to))
      EXPECT_NEAR(mesh->Step(point, glm::vec3(0)).value_or(glm::vec3(99)).y, point.y, 0.02);
}

TEST_F(Navigation, AgentsWalkToWhereTheyAreSent) {
  MakeBox({0, -0.5, 0}, {20, 1, 20});
  MakeBox({0, 1, 2}, {1, 2, 16});
  Object& bot = Object::Make("Bot");
  bot.SetPosition({-5, 0, 0});
  auto& agent = bot.Add<NavAgent>();
  const auto frames = [](int count) {
    for (; count > 0; --count) {
      clock::Advance(0.02);
      World::FrameCallbacks();
    }
  };
  EXPECT_FALSE(agent.IsOnMesh());
  EXPECT_FALSE(agent.SetDestination({5, 0, 0}));
  frames(5);
  EXPECT_EQ(bot.Position(), glm::vec3(-5, 0, 0));

  NavMesh::SetCurrent(NavMesh::Build(kPlace));
  EXPECT_TRUE(agent.IsOnMesh());
  EXPECT_TRUE(agent.SetDestination({5, 0, 0}));
  frames(100);
  EXPECT_NEAR(glm::length(agent.Velocity()), agent.Speed, 0.01);
  EXPECT_NEAR(glm::dot(bot.Forward(), glm::normalize(agent.Velocity())), 1, 0.01);
  agent.SetStopped(true);
  frames(5);
  EXPECT_EQ(agent.Velocity(), glm::vec3(0));
  EXPECT_FALSE(agent.HasArrived());
  agent.SetStopped(false);
  frames(300);
  EXPECT_TRUE(agent.HasArrived());
  EXPECT_NEAR(glm::distance(bot.Position(), {5, 0, 0}), 0, 0.02);
}

TEST_F(Navigation, NobodyStepsOntoGroundThatIsFarAway) {
  MakeBox({-9, -0.5, -9}, {0.3, 1, 0.3});  // too small to stand on
  MakeBox({5, 1.5, 5}, {3, 1, 3});
  const auto mesh = NavMesh::Build(kPlace);
  EXPECT_TRUE(mesh->Step({5, 2, 5}, {0.1, 0, 0}));
  EXPECT_FALSE(mesh->Step({-9, 0, -9}, {0.1, 0, 0}));
  EXPECT_THAT(mesh->FindPath({-9, 0, -9}, {5, 2, 5}), IsEmpty());
}

TEST_F(Navigation, StepsStayOnTheGround) {
  MakeBox({0, -0.5, 0}, {12, 1, 12});
  MakeBox({0, 1, 2}, {4, 2, 1});
  const auto mesh = NavMesh::BuildAsync(kPlace).get();
  EXPECT_TRUE(mesh->Covers({5, 0, 5}));
  EXPECT_FALSE(mesh->Covers({50, 0, 5}));
  EXPECT_TRUE(mesh->IsStraight({-3, 0, 0}, {3, 0, 0}));
  EXPECT_FALSE(mesh->IsStraight({0, 0, 0}, {0, 0, 5}));

  EXPECT_NEAR(mesh->Step({0, 0, 0}, {1, 0, 0})->x, 1, 0.05);
  const glm::vec3 slid = *mesh->Step({0, 0, 1}, {1, 0, 3});
  EXPECT_LT(slid.z, 1.5);  // slides along the wall
  EXPECT_GT(slid.x, 0.5);
  EXPECT_LT(mesh->Step({5, 0, 0}, {5, 0, 0})->x, 6);
  EXPECT_FALSE(mesh->Step({0, 9, 0}, {1, 0, 0}));

  glm::vec3 wide(0, 0, 1.1f);
  for (int step = 0; step < 50; ++step) wide = *mesh->Step(wide, {0.02f, 0, 0}, 0.8f);
  EXPECT_LT(wide.z, 0.6);  // keeps off the wall
}

}  // namespace navigation_test
