#include "game/windows/ExitFromGame.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(UIExitFromGameView)

void UIExitFromGameView::Listen(const ui::Action& onClose, const ui::Action& onCancel,
                                const ui::Action& onOk) {
  UIPopupWindow2Buttons::Listen(onClose, onCancel, onOk);
  Owner().MoveToLast();
}

void UIExitFromGameView::QuitGame() { engine::device::Quit(); }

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
