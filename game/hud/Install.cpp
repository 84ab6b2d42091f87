#include "game/hud/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/hud/Alerts.hpp"
#include "game/hud/ConsoleManager.hpp"
#include "game/hud/DaysManager.hpp"
#include "game/hud/DelayCounters.hpp"
#include "game/hud/HealthManager.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/HudControlsManager.hpp"
#include "game/hud/HudFishingBobber.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/hud/Navigator.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/hud/ReplacePanel.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/hud/SharkDetectorManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::hud {
namespace {

void InstallAlerts(engine::Container& scene) {
  scene.BindInstance(engine::Asset<AlertData>("AlertData"));
  scene.Bind<PlayAlertSound>();
  scene.Bind<AlertActions>();
  ui::BindView<AlertsWindow>(scene, "AlertsWindow");
}

void InstallControls(engine::Container& scene) {
  scene.Bind<PlayerSituation>();
  scene.Bind<QuietMomentQueue>();
  scene.Bind<PauseButton, HudButton>();
  scene.Bind<PhotoButton, HudButton>();
  scene.Bind<BackpackButton, HudButton>();
  scene.Bind<CraftingButton, HudButton>();
  scene.Bind<MapButton, HudButton>();
  scene.Bind<MoveButton, HudButton>();
  scene.Bind<MagnetButton, HudButton>();
  scene.Bind<JumpButton, HudButton>();
  scene.Bind<CompassButton, HudButton>();
  ui::BindView<Navigator>(scene, "Navigator", ui::WindowType::Control);
  scene.Bind<QuestFlashing>();
  engine::BindCopy<PhotoCamera>(scene, {"Common/PhotoCamera"});
  ui::BindWindow<UIPhotoModeView, PhotoModeManager>(scene, "PhotoMode", ui::WindowType::Control);
  ui::BindWindow<TwoButtonView, TwoButtonManager>(scene, "Photo");
  ui::BindView<UIHudControlsPanel>(scene, "UIControll", ui::WindowType::Control);
}

void InstallMarkers(engine::Container& scene) {
  scene.BindInstance(engine::Asset<MarkerSettingsData>("MarkerSettingsData"));
  scene.Bind<UiPointer>();
  scene.Bind<SelectMarkerHint>();
  scene.Bind<DeselectAllMarkersHint>();
  scene.Bind<StationProgressManager>().AtStart();
  scene.Bind<SceneMarkerSystem>().AtStart();
  scene.Bind<SceneMarkerInteractionHint>();
  scene.Bind<WinkFabric>();
  scene.Bind<SpriteMarkerFabric>();
  scene.Bind<StoryMarkerController>();
  ui::BindView<AdditionalMarkerForInvisible>(scene, "AdditionalMarkerForInvisible", ui::WindowType::Control);
}

void InstallEffects(engine::Container& scene) {
  ui::BindView<DamageShowView>(scene, "DamageShow", ui::WindowType::Control);
  scene.Bind<DamageShowManager>().AtStart();
  ui::BindView<Shading>(scene, "Shading");
}

}  // namespace

void InstallHudOfScene(engine::Container& scene) {
  InstallEffects(scene);
  InstallAlerts(scene);
  InstallControls(scene);
  scene.Bind<ListenMarker>();
  scene.Bind<UnlistenMarker>();
  ui::BindView<UIHudMarkerView>(scene, "UIMarkers", ui::WindowType::Control);
  scene.Bind<HudMarkerManager, IHud, core::ILateStepable>().AtStart();
  InstallMarkers(scene);
  ui::BindWindow<HudPanelView, HudPanelManager>(scene, "PlayerScreen", ui::WindowType::Control);
  ui::BindView<UIHudBeltPanel>(scene, "Belt", ui::WindowType::Control);
  ui::BindView<UIHudStatusBar>(scene, "StatusBar");
  ui::BindView<DaysView>(scene, "DayView");
  scene.Bind<DublonCounterManager, IDelayCounter>().AtStart();
  scene.Bind<ChestCounterManager, IDelayCounter>().AtStart();
  scene.Bind<HudControlsManager, IHud, core::IStepable>();
  ui::BindView<SharkDetectorView>(scene, "SharkDetectorView");
  scene.Bind<SharkDetectorManager, IHud>();
  ui::BindView<ReplacePanel>(scene, "ReplacePanel", ui::WindowType::Control);
  scene.Bind<ReplacePanelManager, IHud>();
  scene.Bind<HudBeltManager, IHud>();
  ui::BindView<UIFishingBobber>(scene, "FishingBobber");
  scene.Bind<HudFishingBobber, IHud>();
  scene.Bind<HealthManager, IStatusBar, IHud, core::IStepable>();
  scene.Bind<DaysManager, IHud, core::IStepable>().AtStart();
  ui::BindView<UIConsoleView>(scene, "UIConsoleInfo");
  scene.Bind<ConsoleManager, IHud, core::IStepable>().AtStart();
  scene.Bind<AlertsManager, IHud>().AtStart();
}

}  // namespace game::hud
