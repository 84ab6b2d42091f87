#include "game/ui/Install.hpp"

#include "game/ui/WindowsController.hpp"

namespace game::ui {

void InstallUi(engine::Container& run) {
  run.Bind<Pause>();
  run.Bind<PauseSettings>();
  run.Bind<SharkAttacked>();
  run.Bind<SharkDoveAttack>();
}

void InstallUiOfScene(engine::Container& scene) {
  scene.Bind<NavigationStack>();
  scene.Bind<WindowsController>();
  scene.Bind<OnBack>();
  scene.Bind<OnBackWindow>();
  scene.Bind<OnBackFull>();
}

}  // namespace game::ui
