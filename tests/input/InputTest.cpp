#include <gtest/gtest.h>

#include "engine/input/Input.hpp"

namespace engine {
namespace {

struct InputTest : testing::Test {
  ~InputTest() override {
    Input::ReleaseAll();
    Input::BeginFrame();
    Input::BeginFrame();
  }
};

TEST_F(InputTest, QuickTapsReachTwoFrames) {
  Input::PressKey("E", true);
  Input::PressKey("E", false);
  Input::PressFinger(2, {10, 20}, true);
  Input::MoveFinger(2, {13, 20});
  Input::PressFinger(2, {13, 20}, false);
  EXPECT_FALSE(Input::IsDown("E"));

  Input::BeginFrame();
  EXPECT_TRUE(Input::IsDown("E") && Input::WentDown("E"));
  EXPECT_FALSE(Input::WentUp("E"));
  ASSERT_EQ(Input::Fingers().size(), 1u);
  EXPECT_TRUE(Input::Fingers()[0].down && Input::Fingers()[0].wentDown);
  EXPECT_EQ(Input::Fingers()[0].moved, glm::vec2(3, 0));

  Input::BeginFrame();
  EXPECT_FALSE(Input::IsDown("E"));
  EXPECT_TRUE(Input::WentUp("E") && Input::WasTapped("E"));
  ASSERT_EQ(Input::Fingers().size(), 1u);
  EXPECT_TRUE(Input::Fingers()[0].wentUp);
  EXPECT_EQ(Input::Fingers()[0].pressed, glm::vec2(10, 20));

  Input::BeginFrame();
  EXPECT_FALSE(Input::WentUp("E"));
  EXPECT_TRUE(Input::Fingers().empty());
}

TEST_F(InputTest, TheMouseIsTheFirstFinger) {
  Input::MovePointer({5, 5});
  Input::BeginFrame();
  EXPECT_TRUE(Input::Fingers().empty());
  EXPECT_EQ(Input::Pointer().position, glm::vec2(5, 5));

  Input::PressButton(0, true);
  Input::MovePointer({9, 5});
  Input::BeginFrame();
  EXPECT_TRUE(Input::Pointer().down && Input::Pointer().wentDown);
  EXPECT_EQ(Input::Fingers()[0].pressed, glm::vec2(5, 5));
  EXPECT_EQ(Input::Pointer().moved, glm::vec2(4, 0));

  Input::BeginFrame();
  EXPECT_EQ(Input::Pointer().moved, glm::vec2(0, 0));
  Input::PressButton(0, false);
  Input::BeginFrame();
  EXPECT_TRUE(Input::Pointer().wentUp);
  EXPECT_EQ(Input::Pointer().position, glm::vec2(9, 5));
}

TEST_F(InputTest, ASlowFrameForgetsNoMoveAfterAClick) {
  Input::MovePointer({5, 5});
  for (const bool down : {true, false}) Input::PressButton(0, down);
  Input::MovePointer({70, 5});
  Input::BeginFrame();
  Input::BeginFrame();
  EXPECT_TRUE(Input::Pointer().wentUp);
  EXPECT_EQ(Input::Pointer().position, glm::vec2(5, 5));
  Input::BeginFrame();
  EXPECT_EQ(Input::Pointer().position, glm::vec2(70, 5));
}

TEST_F(InputTest, AClickThatHadToWaitIsWholeInOneFrame) {
  for (int click = 0; click < 2; ++click) {
    Input::PressFinger(0, {5, 5}, true);
    Input::MoveFinger(0, {7, 5});
    Input::PressFinger(0, {7, 5}, false);
  }
  for (int frame = 0; frame < 3; ++frame) Input::BeginFrame();
  ASSERT_EQ(Input::Fingers().size(), 1u);
  EXPECT_TRUE(Input::Fingers()[0].wentDown && Input::Fingers()[0].wentUp);
  EXPECT_TRUE(Input::Pointer().wentUp);
  EXPECT_FALSE(Input::Pointer().wentDown) << "it would close what the click has just opened";
  EXPECT_EQ(Input::Pointer().moved, glm::vec2(0)) << "only a mouse moves while nothing is down";
}

/// Some players switch the keyboard's language with these two keys.
TEST_F(InputTest, ShiftAndAltTogetherTapNeither) {
  for (const char* const key : {"Left Shift", "Left Alt"}) Input::PressKey(key, true);
  for (const char* const key : {"Left Shift", "Left Alt"}) Input::PressKey(key, false);
  Input::BeginFrame();
  Input::BeginFrame();
  EXPECT_FALSE(Input::WasTapped("Left Shift") || Input::WasTapped("Left Alt"));
}

/// Losing the focus doesn't count as a release either, or buttons and keys would act.
TEST_F(InputTest, NothingStaysDownWithoutFocus) {
  Input::PressKey("W", true);
  Input::PressButton(0, true);
  Input::PressButton(1, true);
  Input::BeginFrame();
  Input::PressKey("S", true);
  Input::ReleaseAll();
  Input::BeginFrame();
  EXPECT_FALSE(Input::WentUp("W") || Input::WasTapped("W") || Input::Pointer().wentUp);
  EXPECT_FALSE(Input::IsDown("W") || Input::IsDown("S") || Input::Pointer().down ||
               Input::IsDown("button 1"));
}

}  // namespace
}  // namespace engine
