#include "engine/scene/Describe.hpp"
#include "engine/scene/SceneLoading.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/startup/GameSettings.hpp"

namespace game::startup {

class SplashInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.Bind<engine::Restless>();
    scene.Bind<GameSettings>().AtStart();
  }
};
COMPONENT(SplashInstaller)

}  // namespace game::startup
