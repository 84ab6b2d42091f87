#include "game/hud/Install.hpp"

#include "game/hud/AlertSignals.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::hud {

void InstallHudOfScene(engine::Container& scene) {
  scene.Bind<AlertsShow>();
  scene.Bind<AlertsHide>();
  ui::BindWindow<HudPanelView>(scene, "PlayerScreen", ui::WindowType::Control);
  ui::BindManager<HudPanelManager>(scene);
}

}  // namespace game::hud
