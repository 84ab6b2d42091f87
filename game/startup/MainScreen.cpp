#include "game/startup/MainScreen.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/bundles/Resources.hpp"
#include "game/player/GameStarter.hpp"
#include "game/startup/DiscordWindow.hpp"
#include "game/startup/PrivacyUpdate.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::startup {
namespace {

constexpr int kLaunchesBeforeDiscord = 3;

engine::SpriteRef Picture(const char* name) {
  return bundles::ResourceManager::GetSprite(bundles::ResourceFolders::WindowSprites, name);
}

}  // namespace

COMPONENT(MainScreenWindow2)

void MainScreenWindow2::Listen(const ui::Action& onPlay, const ui::Action& onSandbox) {
  ListenTo(_playButton, onPlay);
  ListenTo(_sandboxButton, onSandbox);
}

void MainScreenWindow2::SetIcons(engine::SpriteRef play, engine::SpriteRef sandbox) {
  _playPanelIcon->SetSprite(std::move(play));
  _sandboxPanelIcon->SetSprite(std::move(sandbox));
}

void MainScreenWindow2::SetPlayButtonName(const std::string& key) { _playButtonName->Set("Interface", key); }

void MainScreenWindow2::EnableSandboxButton(bool isEnabled) {
  _sandboxButton->SetBlocked(!isEnabled);
  _grayButton->SetActive(!isEnabled);
}

MainScreenWindowManager2::MainScreenWindowManager2() {
  engine::Bound<ui::WindowKeys>().ListenEscape([this] {
    if (_view && _view->Owner().IsActive()) _windows.Window<windows::ExitFromGameManagerForMap>().Fire();
  });
}

void MainScreenWindowManager2::Show() {
  _view->SetIcons(Picture("vevizodu_picture2"), Picture("sandbox_back2"));
  _view->SetPlayButtonName(HasGame() ? "Resume" : "StartNewGame");
  _analytics.StartFakeQuest("menu", "mainmenu_show");
  _analytics.StartGame();
  _view->SetSidePanel(_sidePanel);
  AbstractWindowManager::Show();
}

void MainScreenWindowManager2::Listen() {
  _view->Listen([this] { OnPlay(); }, [this] { OnSandbox(); });
  _sidePanel.Listen();
  engine::Later(*_view, 0, [this] { ShowWindows(); });  // once the scene runs, or no window would fade in
}

void MainScreenWindowManager2::Unlisten() {
  AbstractWindowManager::Unlisten();
  _sidePanel.Unlisten();
}

/// Opens what the player should know once, one window after the other.
void MainScreenWindowManager2::ShowWindows() {
  if (std::exchange(*GameLauncher::IsFreeBuildingNext, false)) return BuildFreely();
  if (std::exchange(_isWindowsShowed, true)) return;
  if (!TellTrouble()) ShowDiscord();
  ShowPrivacy();
}

bool MainScreenWindowManager2::TellTrouble() {
  using RepairResult = save::SaveDataManager::RepairResult;
  if (player::GameStarter::HasFailed) {
    Tell("NoGame", _localization.GetText("Popups.NoGame.Text", engine::files::Saved().string()),
         [] { player::GameStarter::HasFailed = false; });
  } else if (const engine::Path file = _saves.GetDamagedFile(); !file.empty()) {
    Tell("DamagedSave",
         _localization.GetText(HasGame() ? "Popups.DamagedSave.Copy" : "Popups.DamagedSave.Lost",
                               file.filename().string(), file.parent_path().string()),
         [this] { _saves.ForgetDamagedFile(); });
  } else if (_saves.GetRepairResult() != RepairResult::Nothing) {
    Tell("DamagedSave",
         _localization.Get(_saves.GetRepairResult() == RepairResult::FromBackup
                               ? "Popups.DamagedSave.PartCopy"
                               : "Popups.DamagedSave.PartLost"),
         [this] { _saves.ForgetRepairResult(); });
  } else {
    return false;
  }
  return true;
}

void MainScreenWindowManager2::Tell(const std::string& uid, const std::string& text, ui::Action onRead) {
  _windows.Window<ui::SimpleAlertManager, ui::SimpleAlertValue>().Fire(
      {.Header = _localization.Get("Popups." + uid + ".Header"),
       .Text = text,
       .OnClose = [this, onRead = std::move(onRead)] {
         onRead();
         _dataService.Save(false);
         _onBack.Fire();
       }});
}

void MainScreenWindowManager2::ShowDiscord() {
  if (_dataService.GetBool(DISCORD_SWOWN_KEY) || _social.GetUrl("Discord").empty()) return;
  if (_statisticsManager.Get("player.gameLaunch") < kLaunchesBeforeDiscord) return;
  _windows.OpenNext<DiscordWindowManager>();
  _dataService.SetBool(DISCORD_SWOWN_KEY, true);
  _dataService.Save(false);
  _windows.NextWindowNow();
}

void MainScreenWindowManager2::ShowPrivacy() {
  if (_internetReachability.IsInternetNotAvailable()) return;
  _geo.GetGdpr(this, [this](bool isUnderGdpr) {
    const bool isLeft = !_view || !_view->Owner().IsActive();
    if (isLeft || !isUnderGdpr || _dataService.GetBool(PrivacyUpdateManager::SAVE_KEY)) return;
    _windows.OpenNext<PrivacyUpdateManager>();
    if (_windows.OpenWindows() == 1) _windows.NextWindowNow();  // else after the open window
  });
}

void MainScreenWindowManager2::OnPlay() {
  _analytics.StartFakeQuest("menu", "mainmenu_vevizodu_click");
  Hide(nullptr);
  _launcher.Play();
}

void MainScreenWindowManager2::OnSandbox() {
  _analytics.StartFakeQuest("menu", "mainmenu_sandbox_click");
  BuildFreely();
}

void MainScreenWindowManager2::BuildFreely() {
  _analytics.SandboxStart();
  Hide(nullptr);
  _launcher.BuildFreely();
}

}  // namespace game::startup
