// Binds the services of the scene with the main menu.
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/PlayTime.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/startup/DiscordWindow.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/MainScreen.hpp"
#include "game/startup/PrivacyUpdate.hpp"
#include "game/startup/SelectProgress.hpp"
#include "game/startup/StoredGame.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::startup {

class MapInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.QueueInjection(PrepareStoredGameOnce);
    ui::InstallUiOfScene(scene);
    engine::BindFound<core::AudioPlayer>(scene);
    scene.Bind<core::GameTimeManager>();
    scene.Bind<GameSettings>().AtStart();
    scene.Bind<core::StepableManager>().AtStart();
    scene.Bind<core::TestAdvSwitch>();

    ui::BindWindow<DiscordWindow, DiscordWindowManager>(scene, "DiscordWindow");
    ui::BindWindow<UIPrivacyUpdateView, PrivacyUpdateManager>(scene, "PrivacyUpdateWindow");

    ui::BindWindow<SelectProgressWindow, SelectProgressWindowManager>(scene, "SelectProgressBoth");

    ui::BindWindow<ui::UIAlertPopup, ui::SimpleAlertManager>(scene, "AlertPopup");
    ui::BindWindow<windows::UIExitFromGameView, windows::ExitFromGameManagerForMap>(scene, "ExitFromGame");

    engine::BindFound<MyVideoPlayer>(scene);
    scene.Bind<GameLauncher>();
    ui::BindView<SidePanel>(scene, "SidePanel");
    scene.Bind<SidePanelManager>();
    ui::BindWindow<MainScreenWindow2, MainScreenWindowManager2>(scene, "MainScreen2");
    ui::EnterTo<MainScreenWindowManager2>(scene);
  }
};
COMPONENT(MapInstaller)

}  // namespace game::startup
