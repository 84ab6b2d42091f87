// Starts the player's game or free building, for every main menu.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/Loading.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/startup/MyVideoPlayer.hpp"

namespace game::startup {

class GameLauncher {
 public:
  /// True makes the next menu go on into free building by itself.
  static inline engine::Lasting<bool> IsFreeBuildingNext{false};

  /// Starts the player's game, with the intro before the first one.
  void Play() {
    Choose(false);
    _videoPlayer.ShowVideo([this] { Load(); });
  }
  void BuildFreely() {
    Choose(true);
    Load();
  }

 private:
  /// Free building has no lessons. In a life the loaded save tells later whether the lessons are done.
  static void Choose(bool isSandbox) {
    core::SaveSwitches::SandboxEnabled = isSandbox;
    core::Lessons::TutorialDone = isSandbox;
  }
  void Load() { _loading.LoadScene("Game"); }

  MyVideoPlayer& _videoPlayer = engine::Bound();
  core::Loading& _loading = engine::Bound();
};

}  // namespace game::startup
