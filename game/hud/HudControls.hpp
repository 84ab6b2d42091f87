// The controls of the play screen: what walks, looks, jumps, acts and opens the big windows. Stick and
// touchpad hear the keyboard and the mouse too. The mouse is held as long as nothing else is open.
#pragma once

#include "game/hud/ControlButtons.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/hud/TutorialView.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/SplashView.hpp"

namespace game::hud {

class UIHudControlsPanel : public ui::AbstractPanel {
 public:
  struct Handlers {
    SpecialButtonForHUD::Ask OnTestButton;
    ui::Action OnPause, OnPhoto, OnMap, OnBackpack, OnCrafting, OnReplace, OnJump, OnChangeMode;
    ui::Action OnBlocked;                       // a press on a button that is blocked now
    ui::UISimpleButton::PressExtended OnPress;  // of an action button
  };

  void Inject(core::OpenWindow& openWindow, core::TutorialStepDone& stepDone) {
    _openWindow = &openWindow;
    _stepDone = &stepDone;
  }

  void Listen(ui::JoysPlayer& player, Handlers handlers);
  void Unlisten() override;

  // The action buttons.
  void SetAction(int index, const std::string& icon, bool use, float durability);
  void SetBlink(int index, bool on) { _actionButtons.at(index)->Blink(on); }
  void SetAmmo(int index, int amount) { _actionButtons.at(index)->SetAmmo(amount); }
  void ActivateActionButton(int index);
  int GetAmountActionButtons() const { return static_cast<int>(_actionButtons.size()); }
  void PressActionButton(int index);  // as a tap would
  void ShowActionButtons(bool show);
  void SetInteractable(const std::string& uid);
  void StartReload(float delay);

  // The buttons around them.
  void ShowAroundButtons(bool show);
  void ShowButtons(bool showMap, bool showHome, bool showReplace);
  void ShowJumpButton(bool show) { _jumpButton->Set(show); }
  void EnableChangeModeButton(bool on);
  void SetChangeModeButton(bool on) { _changeModeButton->Set(on); }
  void VisiblePhotoButton(bool show) { _photoButton->Owner().SetActive(show); }
  void SetBlockForButtons(bool craft, bool map, bool backpack);
  void SelectMapButton(bool on) { _mapButton->ShowSelect(on); }  // which is the way home, too
  void SelectCraftButton(bool on) { _craftingButton->ShowSelect(on); }
  void ShowWaitingMapButton(bool show, ui::Action onClick);

  void SetPower(float amount) { _power->Set(amount); }
  void ShowEnemyDamage(int amount);
  void ShowItemGet(const windows::ItemAdd& item) { _itemAdd->ShowItemGet(item); }
  void OnScreenStateChange(core::ScreenState state);

  /// Scripts tap beside the buttons with it.
  ui::UITouchpad& LookTouchpad() const { return *_joystickLook; }

 private:
  void OnFrame() override;
  engine::Routine RunTutorial();
  void OnFirstMove();

  engine::Ref<ui::UISwitchButton2> _jumpButton, _changeModeButton;
  engine::Ref<ui::UITouchpad> _joystickLook;
  engine::Ref<ui::UIStick> _joystickMove;
  engine::Ref<ui::UISimpleButton> _settingsButton, _replaceButton, _waitLoadingMapButton;
  engine::Ref<SpecialButtonForHUD> _photoButton, _backpackButton, _craftingButton, _mapButton;
  std::vector<engine::Ref<UIControlButton>> _actionButtons;
  engine::Ref<ui::UIProgressBarHideable> _power;
  std::vector<engine::Ref<ui::UIRoundProgressBar>> _reloads;
  engine::Ref<windows::SplashView> _itemAdd;
  engine::Ref<engine::Label> _damageText;
  engine::Ref<engine::Animator> _damageAnimator;
  engine::Ref<engine::Object> _iconMap, _iconHome, _iconLock, _otherButtons;
  engine::Ref<UITutorialView> _tutorialView;
  FIELDS(UIHudControlsPanel, _jumpButton, _changeModeButton, _joystickLook, _joystickMove, _settingsButton,
         _replaceButton, _waitLoadingMapButton, _photoButton, _backpackButton, _craftingButton, _mapButton,
         _actionButtons, _power, _reloads, _itemAdd, _damageText, _damageAnimator, _iconMap, _iconHome,
         _iconLock, _otherButtons, _tutorialView)

  core::OpenWindow* _openWindow = nullptr;
  core::TutorialStepDone* _stepDone = nullptr;
  Handlers _handlers;
  bool _listens = false;
};

}  // namespace game::hud
