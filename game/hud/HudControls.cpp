#include "game/hud/HudControls.hpp"

#include <algorithm>
#include <utility>

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/quests/InteractableInterface.hpp"

namespace game::hud {

COMPONENT(UIHudControlsPanel)

void UIHudControlsPanel::Listen(ui::JoysPlayer& player, ui::UISimpleButton::PressExtended onPress,
                                std::function<void(int)> onKey) {
  _onPress = std::move(onPress);
  _onKey = std::move(onKey);
  _openWindow->Fire("Shop", false);
  ListenTo(
      _joystickLook, [&](float x) { player.Yaw.Set(x); }, [&](float y) { player.Pitch.Set(y); });
  ListenTo(
      _joystickMove, [&](float x) { player.Sideways.Set(x); }, [&](float y) { player.Straight.Set(y); });
  for (int index = 0; index < GetAmountActionButtons(); ++index)
    ListenTo(_actionButtons[index], index, _onPress);
  _damageText->SetText("");
  engine::Window::CaptureMouse(true);
  _listens = true;
  _isFreedByAlt = false;
  Run(RunTutorial());
}

engine::Routine UIHudControlsPanel::RunTutorial() {
  co_await engine::NextFrame{};
  if (!UITutorialView::IsStart) co_return;
  _joystickMove->OnTouch.Leave(this, &UIHudControlsPanel::OnFirstMove);
  _joystickMove->OnTouch.Listen(this, &UIHudControlsPanel::OnFirstMove);
  _tutorialView->Listen();
  _tutorialView->StartTutorial();
}

void UIHudControlsPanel::OnFirstMove() {
  _joystickMove->OnTouch.Leave(this, &UIHudControlsPanel::OnFirstMove);
  engine::Later(*this, 2, [this] {
    _joystickMove->StopMove();
    _stepDone->Fire("Move");
  }).RealTime();
}

void UIHudControlsPanel::Unlisten() {
  _listens = _isFreedByAlt = false;
  _onPress = nullptr;
  _onKey = nullptr;
  _joystickLook->StopMove();
  _joystickMove->StopMove();
  AbstractPanel::Unlisten();
  engine::Window::CaptureMouse(false);
}

void UIHudControlsPanel::OnFrame() {
  if (!_listens) return;
  for (int index = 0; index < GetAmountActionButtons(); ++index) {
    const std::string key = std::to_string(index + 1);
    if (!engine::Input::WentDown(key)) continue;
    _actionButtons[index]->AwaitReload();
    ui::Do(_onKey, index);
    if (auto* const tutorials = *quests::InteractableInterface::InteractableManager::Instance)
      tutorials->PressByKey({"Main.Hud", "Belt" + key});  // counts as a press on the belt's cell
  }
  FollowAlt();
  TakeMouseBack();
}

/// Alt frees the captured mouse for the buttons, until Alt is tapped again. Together with Tab or Shift, Alt
/// means something else, such as a change to another program.
void UIHudControlsPanel::FollowAlt() {
  using engine::Input, engine::Window;
  constexpr const char *kAlt = "Left Alt", *kOthers[] = {"Tab", "Left Shift", "Right Shift"};
  const bool hasOther = std::ranges::any_of(kOthers, &Input::IsDown);
  if (_isFreedByAlt) {
    if (hasOther) Window::CaptureMouse(true);
    _isFreedByAlt = !hasOther && !Input::WentUp(kAlt);
  } else if (Input::WentDown(kAlt) && !hasOther && Window::IsMouseCaptured()) {
    Window::CaptureMouse(false);
    _isFreedByAlt = true;
  } else if (Input::WasTapped(kAlt)) {
    Window::CaptureMouse(true);
  }
}

/// A click beside the buttons captures the mouse again. This helps when Alt was released in another program,
/// so that the game still takes Alt for pressed.
void UIHudControlsPanel::TakeMouseBack() {
  using engine::Input, engine::Window;
  const engine::Finger& mouse = Input::Pointer();
  if (!mouse.wentUp || Input::IsByTouch() || Window::IsMouseCaptured()) return;
  const auto controls = engine::Pointer::ControlsAt(mouse.pressed);
  if (controls.empty() || controls.front() != &_joystickLook->Owner()) return;
  _isFreedByAlt = false;
  Window::CaptureMouse(true);
}

void UIHudControlsPanel::OnFocused(bool isFocused) {
  if (isFocused && std::exchange(_isFreedByAlt, false)) engine::Window::CaptureMouse(true);
}

void UIHudControlsPanel::SetAction(int index, const std::string& icon, bool use, float durability) {
  UIControlButton& button = *_actionButtons.at(index);
  button.SetSprite(icon, use);
  button.SetDurability(durability);
}

void UIHudControlsPanel::ActivateActionButton(int index) {
  for (int each = 0; each < GetAmountActionButtons(); ++each)
    _actionButtons[each]->SetButtonMain(each == index);
}

void UIHudControlsPanel::PressActionButton(int index) {
  _actionButtons.at(index)->AwaitReload();
  ui::Do(_onPress, index, true, nullptr);
}

void UIHudControlsPanel::ShowActionButtons(bool show) {
  for (const auto& button : _actionButtons)
    if (button->Owner().IsActiveItself() != show) button->Show(show);
}

void UIHudControlsPanel::StartReload(float delay) {
  for (const auto& reload : _reloads)
    if (reload->Owner().IsActive()) reload->StartProgress(delay);
}

void UIHudControlsPanel::ShowEnemyDamage(int amount) {
  _damageText->SetText(std::to_string(amount));
  _damageAnimator->SetTrigger("Damage");
}

void UIHudControlsPanel::OnScreenStateChange(core::ScreenState state) {
  _damageText->SetText("");
  if (state != core::ScreenState::None) _joystickMove->StopMove();
}

}  // namespace game::hud
