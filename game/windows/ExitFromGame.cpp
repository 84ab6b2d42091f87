#include "game/windows/ExitFromGame.hpp"

namespace game::windows {

void ExitFromGameManager::Listen() {
  const ui::Action close = [this] { _onBack.Fire(); };
  _popup->Listen(close, close, [this] {
    _players.Save();
    _popup->QuitGame();
  });
}

}  // namespace game::windows
