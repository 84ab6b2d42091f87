#include "game/windows/ExitFromGame.hpp"

namespace game::windows {

void ExitFromGameManager::Listen() {
  const ui::Action close = OnBack();
  _view->Listen(close, close, [this] {
    _players.Save();
    _view->QuitGame();
  });
}

void ExitFromGameManagerForMap::Listen() {
  const auto back = OnBack();
  _view->Listen(back, back, [this] { _view->QuitGame(); });
}

}  // namespace game::windows
