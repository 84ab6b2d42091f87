// What the player should see waits until no window hides it.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::story {

class QuietMoment {
 public:
  /// `call` comes when the play screen is alone, at the earliest after so many seconds.
  void Await(double seconds, std::function<void()> call) {
    constexpr double kAgain = 0.5;
    engine::Later(seconds, [=, this] { _windows.OpenWindows() == 1 ? call() : Await(kAgain, call); });
  }

 private:
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::story
