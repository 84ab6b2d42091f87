// The controls are explained once, one after the other.
#include <gmock/gmock.h>

#include "engine/input/Input.hpp"
#include "game/hud/HudControls.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;

struct FirstMinute : GameFixture {
  // Both names would be joined if both were shown, so a single name also proves that the other is
  // hidden.
  static std::string Explained() {
    const engine::Object& panel = Get<hud::UIHudControlsPanel>().Owner();
    std::string all;
    for (const char* const step : {"Move", "Look"})
      if (panel.Child(std::string("HowTo") + step)->IsActive()) all += step;
    return all;
  }
  // The signal is fired directly, so no key or finger is needed.
  static void Use(const std::string& control) {
    Get<core::TutorialStepDone>().Fire(control);
    Play(0.1);
  }
};

TEST_F(FirstMinute, OfTheFirstLifeExplainsTheControls) {
  Enter("Map");
  Get<core::StatisticsManager>().Start();
  Enter("Game");
  Play(0.2);
  EXPECT_EQ(Explained(), "Move");
  // A step done before its turn is ignored: looking has to be done again after moving.
  Use("Look");
  EXPECT_EQ(Explained(), "Move");
  Use("Move");
  EXPECT_EQ(Explained(), "Look");
  EXPECT_EQ(Counted("quest.first.start"), 0);
  Use("Look");
  EXPECT_EQ(Explained(), "");
  EXPECT_EQ(Counted("quest.first.start"), 1);

  // The second time nothing is explained, and the quest starts after a delay instead, between 3.5
  // and 4.5 s.
  Enter("Game");
  Play(3.5);
  EXPECT_EQ(Explained(), "");
  EXPECT_EQ(Counted("quest.first.start"), 1);
  Play(1);
  EXPECT_EQ(Counted("quest.first.start"), 2);
}

TEST_F(FirstMinute, CountsAKeyThatWasHeldSinceTheFilm) {
  Enter("Map");
  Get<core::StatisticsManager>().Start();
  // The key goes down before the game is entered, so no new press comes while moving is explained;
  // holding it is enough.
  engine::Input::PressKey("W", true);
  Play(0.1);
  Enter("Game");
  Play(0.2);
  EXPECT_EQ(Explained(), "Move");
  Play(2.2);
  EXPECT_EQ(Explained(), "Look");
  // The input is shared by all tests, so the key is let go here.
  engine::Input::PressKey("W", false);
  Play(0.1);
}

}  // namespace
