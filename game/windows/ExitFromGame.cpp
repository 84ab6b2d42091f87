#include "game/windows/ExitFromGame.hpp"

namespace game::windows {

void ExitFromGameManager::Listen() {
  const ui::Action close = [this] { _onBack.Fire(); };
  _popup->Listen(close, close, [this] {
    _players.Save();
    _popup->QuitGame();
  });
}

void ExitFromGameManagerForMap::Listen() {
  const auto back = [this] { _onBack.Fire(); };
  _popup->Listen(back, back, [this] { _popup->QuitGame(); });
}

}  // namespace game::windows
