#include "game/startup/MainScreen.hpp"

#include "engine/scene/Describe.hpp"
#include "game/save/SaveSwitches.hpp"

namespace game::startup {

COMPONENT(MainScreenWindow2)

void MainScreenWindow2::Listen(ui::Action onPlay) { _playButton->Clicked.Add(std::move(onPlay)); }

void MainScreenWindow2::Unlisten() { _playButton->Clicked.RemoveAll(); }

void MainScreenWindowManager2::Listen() {
  _view.Listen([this] { OnPlay(); });
}

void MainScreenWindowManager2::OnPlay() {
  Hide(nullptr);
  save::SaveSwitches::SandboxEnabled = false;
  LoadGameLevel();
}

}  // namespace game::startup
