#pragma once

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::startup {

/// Which of the two the game's scene will load. Free building has no lessons; those of a life tell how far
/// they are when it is loaded.
inline void ChooseGame(bool isSandbox) {
  core::SaveSwitches::SandboxEnabled = isSandbox;
  core::Lessons::TutorialDone = isSandbox;
}

}  // namespace game::startup
