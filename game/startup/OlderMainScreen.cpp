#include "game/startup/OlderMainScreen.hpp"

#include "engine/scene/Describe.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::startup {

COMPONENT(MainScreenWindow)

void MainScreenWindow::Listen(const ui::Action& onPlay, const ui::Action& onSandbox) {
  ListenTo(_playButton, onPlay);
  ListenTo(_startSandboxButton, onSandbox);
}

void MainScreenWindowManager::Show() {
  _view->SetSidePanel(_sidePanel);
  AbstractWindowManager::Show();
}

void MainScreenWindowManager::Listen() {
  _windowKeys.ListenEscape([this] {
    if (_view->Owner().IsActive()) _windows.Window<windows::ExitFromGameManagerForMap>().Fire();
  });
  _view->Listen([this] { OnPlay(); }, [this] { OnSandbox(); });
  _sidePanel.Listen();
}

void MainScreenWindowManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _sidePanel.Unlisten();
}

void MainScreenWindowManager::OnPlay() {
  Hide(nullptr);
  _launcher.Play();
}

void MainScreenWindowManager::OnSandbox() {
  Hide(nullptr);
  _launcher.BuildFreely();
}

}  // namespace game::startup
