// What opens unasked waits until it disturbs nobody, but not for ever.
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "tests/stations/Homestead.hpp"

namespace quiet_moment_queue_test {

using namespace game;

struct Moment : Homestead {
  int opened = 0;

  Moment() { Listen(); }
  void Listen() {
    Get<hud::QuietMomentQueue>().Register("Test", [this] { ++opened; });
  }
  static void Enqueue() { Get<hud::QuietMomentQueue>().Enqueue("Test"); }
};

TEST_F(Moment, IsTenSecondsWithoutFightThrowOrWindow) {
  Calm(31);
  Enqueue();
  Calm(1);
  EXPECT_EQ(opened, 1);
  const auto hook = core::kUseActivity.Own(Get<core::ObserverManager>());
  const std::pair<const char*, std::function<void(bool)>> troubles[] = {
      {"a fight", [](bool on) { Get<core::SharkAttacked>().Fire(on); }},
      {"a throw", [&](bool on) { hook->SetValue(on); }},
      {"a window", [](bool on) {
         on ? Get<ui::WindowsController>().Window<windows::ExitFromGameManager>().Fire()
            : Get<core::OnBackFull>().Fire();
       }}};
  for (const auto& [name, trouble] : troubles) {
    opened = 0;
    trouble(true);
    for (int time = 0; time < 2; ++time) Enqueue();
    Calm(20);
    trouble(false);
    Calm(8);
    EXPECT_EQ(opened, 0) << name;
    Calm(20);
    EXPECT_EQ(opened, 1) << name;
  }
}

TEST_F(Moment, ComesAlsoForWhoeverAlwaysFightsAndAfterARestart) {
  Enqueue();
  SaveAndBegin();
  Listen();
  Get<core::SharkAttacked>().Fire(true);
  Calm(200);
  EXPECT_EQ(opened, 0);
  Calm(60);
  EXPECT_EQ(opened, 1);
  SaveAndBegin();
  Listen();
  Calm(40);
  EXPECT_EQ(opened, 1);
}

TEST_F(Moment, NeverFollowsAThrowAtOnce) {
  const auto hook = core::kUseActivity.Own(Get<core::ObserverManager>());
  Enqueue();
  for (int time = 0; time < 30; ++time) {
    hook->SetValue(true);
    Calm(4);
    hook->SetValue(false);
    Calm(0.5);
  }
  EXPECT_EQ(opened, 0);
  Calm(4);
  EXPECT_EQ(opened, 1) << "who has waited so long needs no ten seconds";
}

}  // namespace quiet_moment_queue_test
