// The first scene: while the player sees the title, the game gets ready.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/core/LevelManager.hpp"

namespace game::startup {

class SplashScreenDownloader : public engine::Component {
 public:
  void Inject(engine::Container& container, core::LevelManager& levelManager);

 private:
  void OnStarted() override { Run(StartGameWait()); }
  engine::Routine StartShowProgress();
  engine::Routine StartGameWait();

  engine::Ref<engine::Slider> _progressBar;
  float _loadingPause = 4;  // seconds
  engine::Container* _container = nullptr;
  core::LevelManager* _levelManager = nullptr;

  FIELDS(SplashScreenDownloader, _progressBar, _loadingPause)
};

}  // namespace game::startup
