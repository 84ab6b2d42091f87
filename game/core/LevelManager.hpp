// The game changes scenes only here.
#pragma once

#include <memory>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"
#include "engine/scene/Scenes.hpp"

namespace game::core {

/// The scene is about to end: its services stop listening and let go of what belongs to it.
struct UnloadLevel : engine::Signal<> {};

class LevelManager {
 public:
  /// Fires `UnloadLevel` at once; the scene changes after this frame. An error of a listener keeps the old
  /// scene.
  void LoadScene(const std::string& name);
  /// Like `LoadScene`, but the old scene runs on until the new one is ready. Returns how far the loading is.
  std::shared_ptr<const engine::SceneChange> LoadAsyncScene(const std::string& name);

 private:
  UnloadLevel& _unloadLevel = engine::Bound();
};

}  // namespace game::core
