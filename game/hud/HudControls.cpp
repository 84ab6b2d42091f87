#include "game/hud/HudControls.hpp"

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIHudControlsPanel)

void UIHudControlsPanel::Listen(ui::JoysPlayer& joys, ui::Action onJump, std::function<void(int)> onPress) {
  _onJump = std::move(onJump);
  _onPress = std::move(onPress);
  _stick->Listen([&](float x) { joys.Sideways.Set(x); }, [&](float y) { joys.Straight.Set(y); });
  _touchpad->Listen([&](float x) { joys.Yaw.Set(x); }, [&](float y) { joys.Pitch.Set(y); });
  for (int index = 0; index < CountActions(); ++index)
    Action(index).Listen(index, [this](int pressed, bool down, engine::PointerEvent* finger) {
      if (finger) _touchpad->OnActivityPresed(*finger);
      if (down) _onPress(pressed);
    });
  engine::Window::SetPointerHeld(true);
}

void UIHudControlsPanel::Unlisten() {
  _onJump = nullptr;
  _onPress = nullptr;
  _stick->StopMove();
  _stick->Unlisten();
  _touchpad->StopMove();
  _touchpad->Unlisten();
  for (const auto& button : _actionButtons) button->Unlisten();
  engine::Window::SetPointerHeld(false);
}

void UIHudControlsPanel::OnFrame() {
  using engine::Input, engine::Window;
  if (!_onJump) return;
  if (Input::WentDown("Space")) _onJump();
  for (int index = 0; index < CountActions(); ++index)
    if (Input::WentDown(std::to_string(index + 1))) _onPress(index);
  if (Input::WentDown("Escape"))
    Window::SetPointerHeld(false);
  else if (Input::ButtonWentDown(0))
    Window::SetPointerHeld(true);
}

HudControlsManager::HudControlsManager(UIHudControlsPanel& view, ui::JoysPlayerSettings& joys,
                                       player::MovementController& movement,
                                       player::ActivityController& activities,
                                       engine::Named<items::IStorage, "belt"> belt,
                                       core::PressButton& pressButton, core::SwitchToSlot& switchToSlot)
    : _view(view),
      _joys(joys),
      _movement(movement),
      _activities(activities),
      _belt(*belt),
      _pressButton(pressButton),
      _switchToSlot(switchToSlot) {
  _activities.Init(view.CountActions(), _belt);
}

void HudControlsManager::Listen() {
  _view->Listen(
      _joys.Joys(),
      [this] {
        if (!_movement.IsSwim()) _movement.Jump();
      },
      [this](int index) { OnPress(index); });
  _pressButton.Listen(this, &HudControlsManager::OnPressButton);
  _switchToSlot.Listen(this, &HudControlsManager::OnSwitchToSlot);
  player::ArmsDrawer::Reload.Listen(this, &HudControlsManager::OnReload);
  _listen = true;
}

void HudControlsManager::Unlisten() {
  if (!std::exchange(_listen, false)) return;
  _view->Unlisten();
  _pressButton.Unlisten(this, &HudControlsManager::OnPressButton);
  _switchToSlot.Unlisten(this, &HudControlsManager::OnSwitchToSlot);
  player::ArmsDrawer::Reload.Unlisten(this, &HudControlsManager::OnReload);
}

void HudControlsManager::Step() {
  const std::vector<bool> uses = _activities.GetUses();
  for (int index = 0; index < _view->CountActions(); ++index) {
    UIControlButton& button = _view->Action(index);
    const std::string& icon = _activities.GetActiveIcons()[index];
    button.SetIcon(icon.empty() ? "icon_button_0" + std::to_string(index + 1) : icon,
                   !icon.empty() && uses[index]);
    button.SetDurability(icon.empty() ? 0 : _activities.GetDurability(index));
    button.SetAmmo(_activities.GetAmountAmmo(index));
    button.SetBlink(index == 0 && _activities.IsBlinkingIcon());
    button.SetButtonMain(index == _currentActiveButton);
  }
}

void HudControlsManager::OnPress(int index) {
  if (!_activities.PressButton(index)) return;
  for (int cell = 0; cell < _belt.Length(); ++cell) _belt.Cells()[cell]->Selected = cell == index;
  _currentActiveButton = index;
}

void HudControlsManager::OnPressButton(TypeButtons button) {
  OnPress(button == TypeButtons::Active ? _currentActiveButton : button == TypeButtons::First ? 0 : 1);
}

void HudControlsManager::OnSwitchToSlot(int index) {
  if (index >= 0 && index < _view->CountActions() && index != _currentActiveButton) OnPress(index);
}

}  // namespace game::hud
