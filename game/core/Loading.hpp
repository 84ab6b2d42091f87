// Covers the screen while a scene loads, or while the player has to wait for an answer from outside.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/scene/Component.hpp"
#include "game/core/LevelManager.hpp"

namespace game::core {

/// The run has one `Loading`, with a canvas of its own in front of all others.
class Loading : public engine::Component {
 public:
  void Inject(LevelManager& levelManager, engine::AppPaused& onAppPause);

  void Run();
  /// Like `Run`, but the game's time stands still until the cover goes. So nobody dies behind a film, or
  /// while the store asks.
  void Hold();
  void Stop();
  /// While the cover is shown, keys are ignored too: their actions would happen behind it.
  bool IsShown() const;
  /// Covers the screen until the scene is there.
  void LoadScene(const std::string& name);

 private:
  engine::Routine Load(std::string name);
  engine::Routine StopLater();
  void OnAppPause(bool isPaused);
  void OnDisabled() override;

  LevelManager* _levelManager = nullptr;
};

}  // namespace game::core
