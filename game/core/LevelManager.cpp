#include "game/core/LevelManager.hpp"

#include "engine/archive/Bundle.hpp"

namespace game::core {

void LevelManager::LoadScene(const std::string& name) {
  _unloadLevel.Fire();
  engine::Bundle::UnloadAll();
  engine::Scenes::Load(name);
}

std::shared_ptr<const engine::SceneChange> LevelManager::LoadAsyncScene(const std::string& name) {
  _unloadLevel.Fire();
  engine::Bundle::UnloadAll();
  return engine::Scenes::LoadLater(name);
}

}  // namespace game::core
