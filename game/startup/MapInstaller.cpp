// The scene of the main menu.
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/startup/Beginning.hpp"
#include "game/startup/MainScreen.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"

namespace game::startup {

class MapInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.QueueInjection(BeginGameOnce);
    ui::InstallUiOfScene(scene);
    ui::BindWindow<MainScreenWindow2>(scene, "MainScreen2", ui::WindowType::Interface);
    ui::BindManager<MainScreenWindowManager2>(scene);
    ui::EnterTo<MainScreenWindowManager2>(scene);
  }
};
COMPONENT(MapInstaller)

}  // namespace game::startup
