#include "game/startup/OlderMainScreen.hpp"

#include "engine/scene/Describe.hpp"
#include "game/save/SaveSwitches.hpp"

namespace game::startup {

void MainScreenWindow::Listen(ui::Action onPlay, ui::Action onSandbox) {
  _playButton->Listen(std::move(onPlay));
  _startSandboxButton->Listen(std::move(onSandbox));
}

void MainScreenWindow::Unlisten() {
  _playButton->Unlisten();
  _startSandboxButton->Unlisten();
}

void MainScreenWindowManager::Show() {
  _sidePanel.Attach(&_view.Owner());  // in front of all else
  _view.ShowSandbox();
  AbstractWindowManager::Show();
}

void MainScreenWindowManager::Listen() {
  _view.Listen([this] { OnPlay(); }, [this] { OnSandbox(); });
  _sidePanel.Listen();
}

void MainScreenWindowManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _sidePanel.Unlisten();
}

void MainScreenWindowManager::OnPlay() {
  Hide(nullptr);
  save::SaveSwitches::SandboxEnabled = false;
  _videoPlayer.ShowVideo([this] { LoadGameLevel(); });
}

void MainScreenWindowManager::OnSandbox() {
  Hide(nullptr);
  save::SaveSwitches::SandboxEnabled = true;
  LoadGameLevel();
}

COMPONENT(MainScreenWindow)

}  // namespace game::startup
