#include "game/hud/Install.hpp"

#include "game/construction/ReplacePanel.hpp"
#include "game/hud/AlertSignals.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/StationProgressManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::hud {

void InstallHudOfScene(engine::Container& scene) {
  scene.Bind<AlertsShow>();
  scene.Bind<AlertsHide>();
  scene.Bind<StationProgressManager>();
  ui::BindWindow<HudPanelView>(scene, "PlayerScreen", ui::WindowType::Control);
  ui::BindManager<HudPanelManager>(scene);
  ui::BindWindow<UIHudControlsPanel>(scene, "UIControll", ui::WindowType::Control);
  scene.Bind<HudBeltManager>();
  scene.Bind<HudControlsManager, IHud, core::IStepable>();
  ui::BindWindow<construction::ReplacePanel>(scene, "ReplacePanel", ui::WindowType::Control);
  scene.Bind<construction::ReplacePanelManager, IHud>();
}

}  // namespace game::hud
