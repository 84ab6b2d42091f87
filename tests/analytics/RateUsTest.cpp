// The player is asked once whether he likes the game, and never while something else goes on.
#include <gtest/gtest.h>

#include "game/analytics/RateUs.hpp"
#include "game/analytics/SendMail.hpp"
#include "game/core/Lessons.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "tests/startup/GameFixture.hpp"

namespace rate_us_test {

using namespace game;
using analytics::RateUsWindowView;

struct RateUs : GameFixture {
  static bool IsAsked() { return Get<RateUsWindowView>().Owner().IsActive(); }
  static void Reach(int level) {
    Get<core::LevelUpSignal>().Fire(level);
    Calm();
  }
};

TEST_F(RateUs, IsAskedOnceAndInAQuietMoment) {
  Enter("Game");
  Play(1);
  core::Lessons::TutorialDone = true;
  ui::PriorityWindow::Current = ui::PriorityWindow::WindowNames::NoShowNow;
  Reach(3);
  EXPECT_FALSE(IsAsked());
  Get<ui::WindowsController>().Window<windows::ExitFromGameManager>().Fire();
  Reach(4);
  EXPECT_FALSE(IsAsked());
  Get<core::OnBackFull>().Fire();
  Calm();
  EXPECT_TRUE(IsAsked());

  bool isPaused = true;
  struct Hears : engine::Alive {
    bool& paused;
    explicit Hears(bool& where) : paused(where) {}
    void OnPause(bool on) { paused = on; }
  } hears(isPaused);
  Get<core::PauseSettings>().Listen(&hears, &Hears::OnPause);
  Get<core::OnBack>().Fire();  // the back key
  Play(0.5);
  EXPECT_FALSE(IsAsked());
  EXPECT_FALSE(isPaused);
  Reach(5);
  EXPECT_FALSE(IsAsked());
}

TEST_F(RateUs, APressBesideTheLetterKeepsIt) {
  Enter("Game");
  Play(1);
  Get<ui::WindowsController>().Window<analytics::SendMailManager>().Fire();
  Play(0.5);
  engine::Object& letter = Get<analytics::SendMailWindow>().Owner();
  letter.FindBelow<ui::BackForClose>()->Press();
  Play(0.5);
  EXPECT_TRUE(letter.IsActive());
  letter.At("Main/Panel/Close")->Find<ui::UISimpleButton>()->Click();
  Play(0.5);
  EXPECT_FALSE(letter.IsActive());
}

}  // namespace rate_us_test
