#include "game/startup/MainScreen.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/startup/DiscordWindow.hpp"
#include "game/startup/PrivacyUpdate.hpp"
#include "game/startup/Resources.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::startup {
namespace {

constexpr int kLaunchesBeforeDiscord = 3;

engine::SpriteRef Picture(const char* name) {
  return ResourceManager::GetSprite(ResourceFolders::WindowSprites, name);
}

}  // namespace

COMPONENT(MainScreenWindow)
COMPONENT(MainScreenWindow2)

void MainScreenWindow::Listen(const ui::Action& onPlay, const ui::Action& onSandbox) {
  Hear(_playButton, onPlay);
  Hear(_sandboxButton, onSandbox);
}

void MainScreenWindowManager::Show() {
  _sidePanel.Attach(&_view->Owner());
  AbstractWindowManager::Show();
}

void MainScreenWindowManager::Listen() {
  _view->Listen([this] { OnPlay(); }, [this] { OnSandbox(); });
  _sidePanel.Listen();
}

void MainScreenWindowManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _sidePanel.Unlisten();
}

void MainScreenWindowManager::OnPlay() {
  Hide(nullptr);
  core::SaveSwitches::SandboxEnabled = false;
  _videoPlayer.ShowVideo([this] { LoadGameLevel(); });
}

void MainScreenWindowManager::OnSandbox() {
  Hide(nullptr);
  core::SaveSwitches::SandboxEnabled = true;
  LoadGameLevel();
}

void MainScreenWindow2::SetIcons(engine::SpriteRef play, engine::SpriteRef sandbox) {
  _playPanelIcon->SetSprite(std::move(play));
  _sandboxPanelIcon->SetSprite(std::move(sandbox));
}

void MainScreenWindow2::SetPlayButtonName(const std::string& key) { _playButtonName->Set("Interface", key); }

MainScreenWindowManager2::MainScreenWindowManager2() {
  engine::Bound<ui::BackKey>().Listen([this] {
    if (_menu && _menu->Owner().IsActive()) _windows.Window<windows::ExitFromGameManagerForMap>().Fire();
  });
}

void MainScreenWindowManager2::Show() {
  _menu->SetIcons(Picture("vevizodu_picture2"), Picture("sandbox_back2"));
  const bool isKnown = _dataService.Has(MyVideoPlayer::SAVE_KEY);
  _menu->SetPlayButtonName(isKnown ? "Resume" : "StartNewGame");
  _analytics.StartFakeQuest("menu", "mainmenu_show");
  _analytics.StartGame();
  MainScreenWindowManager::Show();
}

void MainScreenWindowManager2::Listen() {
  MainScreenWindowManager::Listen();
  engine::Later(*_view, 0, [this] { ShowWindows(); });  // once the scene runs, or they would never fade in
}

/// One after the other, and each but a few times in a player's life.
void MainScreenWindowManager2::ShowWindows() {
  if (std::exchange(_isWindowsShowed, true)) return;
  ShowDiscord();
  ShowPrivacy();
}

void MainScreenWindowManager2::ShowDiscord() {
  if (_dataService.GetBool(DISCORD_SWOWN_KEY)) return;
  if (_statisticsManager.Get("player.gameLaunch") < kLaunchesBeforeDiscord) return;
  _windows.OpenNext<DiscordWindowManager>();
  _dataService.SetBool(DISCORD_SWOWN_KEY, true);
  _dataService.Save(false);
  _windows.NextWindowNow();
}

void MainScreenWindowManager2::ShowPrivacy() {
  if (_internetReachability.IsInternetNotAvailable()) return;
  _geo.GetGdpr(this, [this](bool isUnderGdpr) {
    const bool isLeft = !_menu || !_menu->Owner().IsActive();
    if (isLeft || !isUnderGdpr || _dataService.GetBool(PrivacyUpdateManager::SAVE_KEY)) return;
    _windows.OpenNext<PrivacyUpdateManager>();
    if (_windows.OpenWindows() == 1) _windows.NextWindowNow();  // else the open one makes way for it
  });
}

void MainScreenWindowManager2::OnPlay() {
  _analytics.StartFakeQuest("menu", "mainmenu_vevizodu_click");
  MainScreenWindowManager::OnPlay();
}

void MainScreenWindowManager2::OnSandbox() {
  _analytics.SandboxStart();
  _analytics.StartFakeQuest("menu", "mainmenu_sandbox_click");
  MainScreenWindowManager::OnSandbox();
}

}  // namespace game::startup
