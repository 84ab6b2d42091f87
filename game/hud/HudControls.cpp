#include "game/hud/HudControls.hpp"

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIHudControlsPanel)

void UIHudControlsPanel::Listen(ui::JoysPlayer& joys, ui::Action onJump) {
  _onJump = std::move(onJump);
  _stick->Listen([&](float x) { joys.Sideways.Set(x); }, [&](float y) { joys.Straight.Set(y); });
  _touchpad->Listen([&](float x) { joys.Yaw.Set(x); }, [&](float y) { joys.Pitch.Set(y); });
  engine::Window::SetPointerHeld(true);
}

void UIHudControlsPanel::Unlisten() {
  _onJump = nullptr;
  _stick->StopMove();
  _stick->Unlisten();
  _touchpad->StopMove();
  _touchpad->Unlisten();
  engine::Window::SetPointerHeld(false);
}

void UIHudControlsPanel::OnFrame() {
  using engine::Input, engine::Window;
  if (!_onJump) return;
  if (Input::WentDown("Space")) _onJump();
  if (Input::WentDown("Escape"))
    Window::SetPointerHeld(false);
  else if (Input::ButtonWentDown(0))
    Window::SetPointerHeld(true);
}

void HudControlsManager::Listen() {
  _view->Listen(_joys.Joys(), [this] {
    if (!_movement.IsSwim()) _movement.Jump();
  });
}

}  // namespace game::hud
