#include "game/startup/SplashScreenDownloader.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/startup/Beginning.hpp"

namespace game::startup {

COMPONENT(SplashScreenDownloader)

void SplashScreenDownloader::Inject(engine::Container& container, core::LevelManager& levelManager) {
  _container = &container;
  _levelManager = &levelManager;
}

engine::Routine SplashScreenDownloader::StartShowProgress() {
  const double start = engine::clock::Real();
  while (engine::clock::Real() < start + _loadingPause) {
    _progressBar->SetValue(static_cast<float>(engine::clock::Real() - start) / _loadingPause);
    co_await engine::NextFrame{};
  }
  _progressBar->SetValue(1);
}

engine::Routine SplashScreenDownloader::StartGameWait() {
  co_await StartShowProgress();
  BeginGame(*_container);
  _levelManager->LoadAsyncScene("Map");
}

}  // namespace game::startup
