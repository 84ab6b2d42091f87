// The stick to walk, the touchpad to look around and the action buttons of the play screen, with room for its
// other buttons. Stick and touchpad hear the keyboard and the mouse too. The mouse is captured while no
// window is open, unless Alt frees the mouse.
#pragma once

#include "game/hud/ControlButtons.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/hud/SplashView.hpp"
#include "game/hud/TutorialView.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Joys.hpp"

namespace game::hud {

class UIHudControlsPanel : public ui::AbstractPanel {
 public:
  void Inject(core::OpenWindow& openWindow, core::TutorialStepDone& stepDone, engine::AppFocused* focused) {
    _openWindow = &openWindow;
    _stepDone = &stepDone;
    if (!focused) return;
    focused->Leave(this, &UIHudControlsPanel::OnFocused);
    focused->Listen(this, &UIHudControlsPanel::OnFocused);
  }

  void Listen(ui::JoysPlayer& player, ui::UISimpleButton::PressExtended onPress,
              std::function<void(int)> onKey);
  void Unlisten() override;

  engine::Object& RoomForButtons() const { return *_buttons; }

  // The action buttons.
  void SetAction(int index, const std::string& icon, bool use, float durability);
  void SetBlink(int index, bool on) { _actionButtons.at(index)->Blink(on); }
  void SetAmmo(int index, int amount) { _actionButtons.at(index)->SetAmmo(amount); }
  void ActivateActionButton(int index);
  int GetAmountActionButtons() const { return static_cast<int>(_actionButtons.size()); }
  void PressActionButton(int index);  // as a tap would
  void ShowActionButtons(bool show);
  void StartReload(float delay);

  void SetPower(float amount) { _power->Set(amount); }
  void ShowEnemyDamage(int amount);
  void ShowItemGet(const ItemAdd& item) { _itemAdd->ShowItemGet(item); }
  void OnScreenStateChange(core::ScreenState state);

  /// Lies behind the buttons and covers the rest of the screen.
  ui::UITouchpad& LookTouchpad() const { return *_joystickLook; }

 private:
  void OnFrame() override;
  void FollowAlt();
  void TakeMouseBack();
  void OnFocused(bool isFocused);
  engine::Routine RunTutorial();
  void OnFirstMove();

  engine::Ref<ui::UITouchpad> _joystickLook;
  engine::Ref<ui::UIStick> _joystickMove;
  std::vector<engine::Ref<UIControlButton>> _actionButtons;
  engine::Ref<ui::UIProgressBarHideable> _power;
  std::vector<engine::Ref<ui::UIRoundProgressBar>> _reloads;
  engine::Ref<SplashView> _itemAdd;
  engine::Ref<engine::Label> _damageText;
  engine::Ref<engine::Animator> _damageAnimator;
  engine::Ref<engine::Object> _buttons;
  engine::Ref<UITutorialView> _tutorialView;
  FIELDS(UIHudControlsPanel, _joystickLook, _joystickMove, _actionButtons, _power, _reloads, _itemAdd,
         _damageText, _damageAnimator, _buttons, _tutorialView)

  core::OpenWindow* _openWindow = nullptr;
  core::TutorialStepDone* _stepDone = nullptr;
  ui::UISimpleButton::PressExtended _onPress;
  std::function<void(int)> _onKey;
  bool _listens = false;
  bool _isFreedByAlt = false;  // Alt has freed the mouse and is still down
};

}  // namespace game::hud
