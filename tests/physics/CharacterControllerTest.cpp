#include <gtest/gtest.h>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace character_controller_test {

using namespace engine;

/// A character 2 m high and 1 m thick, whose object's place is at its feet, on a floor at height 0.
struct Walking : testing::Test {
  Walking()
      : dove(Object::Make("Dove")),
        player(Object::Make("Player", &dove)),
        character(player.Add<CharacterController>()) {
    JsonReader(R"({"Center": [0, 1, 0]})").Value(character);
    MakeBox({0, -0.5, 0}, {20, 1, 20});
    player.SetPosition({0, 0.1, 0});
    Walk({0, 0, 0}, 1);
  }
  ~Walking() override { World::Clear(true); }

  BoxCollider& MakeBox(const glm::vec3& at, const glm::vec3& size, const glm::vec3& angles = glm::vec3(0)) {
    Object& object = Object::Make("Box", &dove);
    object.SetLocalPosition(at);
    object.SetLocalAngles(angles);
    auto& box = object.Add<BoxCollider>();
    box.SetSize(size);
    return box;
  }
  /// Moves the character at this velocity and with gravity, which characters don't have by themselves.
  void Walk(const glm::vec3& velocity, float seconds) {
    for (float time = 0; time < seconds; time += 0.02f) {
      clock::Advance(0.02);
      character.Move((velocity - glm::vec3(0, 3, 0)) * 0.02f);
    }
  }
  float X() const { return player.Position().x; }
  float Height() const { return player.Position().y; }

  Object& dove;
  Object& player;
  CharacterController& character;
};

TEST_F(Walking, StandsOnTheFloorAndFallsOnlyWhenMoved) {
  EXPECT_TRUE(character.IsGrounded());
  EXPECT_NEAR(Height(), 0, 0.02);
  EXPECT_EQ(character.Ground()->Owner().Name(), "Box");
  Walk({2, 0, 0}, 1);
  EXPECT_NEAR(X(), 2, 0.05);
  EXPECT_NEAR(character.Velocity().x, 2, 0.01);
  player.SetPosition({0, 3, 0});
  character.Move({1, 0, 0});
  EXPECT_EQ(player.Position(), glm::vec3(1, 3, 0));
  EXPECT_FALSE(character.IsGrounded());
  EXPECT_FALSE(character.Ground());
}

TEST_F(Walking, LooksOutOfItsOwnCapsule) {
  MakeBox({0, 1, 5}, {1, 2, 1});
  for (const float height : {0.3f, 1.f, 1.7f})
    EXPECT_NEAR(physics::Raycast({{0, height, 0}, {0, 0, 1}})->distance, 4.5, 1e-3);
  EXPECT_NEAR(physics::Raycast({{0, 1, -3}, {0, 0, 1}})->distance, 2.5, 1e-2);  // outer rays hit the capsule
}

TEST_F(Walking, WallsStopItAndLetItSlideAlong) {
  MakeBox({3, 1, 0}, {1, 2, 20});
  Walk({4, 0, 0}, 2);
  EXPECT_NEAR(X(), 2, 0.03);
  Walk({4, 0, 1}, 1);
  EXPECT_NEAR(X(), 2, 0.03);
  EXPECT_NEAR(player.Position().z, 1, 0.05);
  MakeBox({0, 1, 3}, {20, 2, 1});  // makes a corner with the first wall
  Walk({4, 0, 4}, 2);
  EXPECT_NEAR(player.Position().z, 2, 0.03);
  EXPECT_NEAR(X(), 2, 0.03);
  character.Move({200, 0, 0});  // a long move doesn't pass the wall either
  EXPECT_NEAR(X(), 2, 0.03);
}

TEST_F(Walking, ClimbsLowStepsOnly) {
  MakeBox({3, 0.1, 0}, {2, 0.25, 4});
  MakeBox({4, 0.35, 0}, {2, 0.25, 4});
  Walk({1, 0, 0}, 3.5);
  EXPECT_NEAR(Height(), 0.475, 0.02);
  EXPECT_NEAR(X(), 3.5, 0.1);
  MakeBox({7, 0.5, 0}, {4, 1, 4});
  Walk({1, 0, 0}, 2);
  EXPECT_NEAR(X(), 4.5, 0.03);
  EXPECT_NEAR(Height(), 0.475, 0.02);
}

TEST_F(Walking, GoesUpGentleSlopesAndSlidesOffSteepOnes) {
  MakeBox({4, 0, 0}, {8, 1, 4}, {0, 0, 30});
  Walk({2, 0, 0}, 2.5);
  EXPECT_GT(Height(), 1);
  EXPECT_NEAR(X(), 5, 0.1);
  const glm::vec3 there = player.Position();
  Walk({0, 0, 0}, 1);
  EXPECT_NEAR(glm::distance(player.Position(), there), 0, 0.01);

  MakeBox({-4, 0, 0}, {8, 1, 4}, {0, 0, -60});
  player.SetPosition({-3.5, 6, 0});
  Walk({-2, 0, 0}, 4);
  EXPECT_LT(Height(), 0.3);
}

TEST_F(Walking, ItsRoundHeadSlipsPastAnEdgeAbove) {
  MakeBox({2, 3, 0}, {2, 0.2, 4});
  player.SetPosition({0.6, 0.5, 0});
  for (int moves = 0; moves < 150; ++moves) character.Move({0.01, 0.05, 0});
  EXPECT_GT(Height(), 3);
  EXPECT_GT(X(), 1);

  player.SetPosition({2, 0.5, 0});
  for (int moves = 0; moves < 50; ++moves) character.Move({0, 0.05, 0});
  EXPECT_NEAR(Height(), 0.9, 0.02);  // the head doesn't slip past a ceiling
  EXPECT_NEAR(X(), 2, 1e-3);
}

TEST_F(Walking, RidesOnItsParentAndComesOutOfWhatClosesIn) {
  dove.SetPosition({100, 2, 0});
  EXPECT_NEAR(X(), 100, 1e-4);
  Walk({0, 0, 0}, 0.1f);
  EXPECT_TRUE(character.IsGrounded());
  EXPECT_NEAR(Height(), 2, 0.02);

  const BoxCollider& wall = MakeBox({0.8, 1, 0}, {1, 2, 4});
  Walk({0, 0, 0}, 0.1f);
  EXPECT_LE(X(), wall.Bounds().Min().x - 0.5);
  Walk({4, 0, 0}, 1);
  EXPECT_LE(X(), wall.Bounds().Min().x - 0.5);
  EXPECT_NEAR(Height(), 2, 0.02);
}

}  // namespace character_controller_test
