#include "game/ui/Joypads.hpp"
#include "game/ui/Joys.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace joypads_test {

using namespace game::ui;

struct Joypads : TouchedScreen {
  void ListenTo(IJoypad& joypad) {
    joypad.Listen(
        [&](float value) {
          told = {value, told.y};
        },
        [&](float value) { told.y = value, ++times; });
  }
  glm::vec2 told{0};
  int times = 0;
};

TEST_F(Joypads, AStickFollowsTheThumbUpToItsRim) {
  auto& stick = Show<UIStick>(R"({"use": "Widgets/Stick"})");
  ListenTo(stick);
  const struct {
    glm::vec2 thumb, move;
  } cases[] = {{{40, 0}, {0.5f, 0}}, {{200, 0}, {1, 0}}, {{60, 80}, {0.6f, 0.8f}}, {{0, -20}, {0, -0.25f}}};
  Press({540, 360});
  for (const auto& [thumb, move] : cases) {
    Move(glm::vec2(540, 360) + thumb);
    EXPECT_NEAR(told.x, move.x, 1e-5f);
    EXPECT_NEAR(told.y, move.y, 1e-5f);
  }
  const int before = times;
  Frame();
  EXPECT_EQ(times, before + 1);  // a thumb at rest still steers
  Release({540, 340});
  Play(0.1);
  EXPECT_EQ(told, glm::vec2(0));
  EXPECT_LE(times, before + 3);
}

TEST_F(Joypads, AStickMindsOneFinger) {
  ListenTo(Show<UIStick>(R"({"use": "Widgets/Stick"})"));
  Press({540, 360}, 1);
  Move({540, 440}, 1);
  Press({520, 340}, 2);
  Move({460, 340}, 2);
  Release({460, 340}, 2);
  EXPECT_EQ(told, glm::vec2(0, 1));
  Release({540, 440}, 1);
  EXPECT_EQ(told, glm::vec2(0));
}

TEST_F(Joypads, AThumbThatStillRestsOnTheStickTakesItUpAgain) {
  auto& stick = Show<UIStick>(R"({"use": "Widgets/Stick"})");
  ListenTo(stick);
  Press({540, 360});
  Move({540, 440});
  stick.StopMove();  // the view was turned to an enemy, or a window was open
  Frame();
  EXPECT_EQ(told, glm::vec2(0));
  Move({540, 441});
  EXPECT_EQ(told, glm::vec2(0, 1));
  Release({540, 441});
  Frame();
  EXPECT_EQ(told, glm::vec2(0));
}

TEST_F(Joypads, KeysMoveTheStickToo) {
  auto& stick = Show<UIStick>(R"({"use": "Widgets/Stick"})");
  ListenTo(stick);
  engine::Input::PressKey("W", true);
  engine::Input::PressKey("D", true);
  Frame();
  Frame();
  EXPECT_FLOAT_EQ(glm::length(told), 1);
  engine::Input::PressKey("W", false);
  engine::Input::PressKey("D", false);
  Frame();
  Frame();
  EXPECT_EQ(told, glm::vec2(0));
}

TEST_F(Joypads, ATouchpadTellsHowFarTheFingerMovedInTheFrame) {
  auto& pad = Show<UITouchpad>(R"({"use": "Widgets/Touchpad"})");
  engine::AppFocused focused;
  pad.Inject(&focused);
  ListenTo(pad);
  Press({300, 300});
  Move({400, 250});
  EXPECT_FLOAT_EQ(told.x, 3);
  EXPECT_FLOAT_EQ(told.y, -1.5f);
  Frame();
  EXPECT_EQ(told, glm::vec2(0));
  Move({500, 250});
  focused.Fire(false);
  Frame();
  EXPECT_EQ(told, glm::vec2(0));
}

TEST_F(Joypads, AnAxisBendsWhatItGetsTheSameBothWays) {
  Axis axis;
  for (const auto& [given, value] : {std::pair(-0.5f, -0.5f), std::pair(0.f, 0.f), std::pair(250.f, 100.f)}) {
    axis.Set(given);
    EXPECT_FLOAT_EQ(axis.Value(), value);
  }
}

}  // namespace joypads_test
