// The controls of the play screen: what walks, looks, jumps and acts. Stick and touchpad hear the keyboard
// and the mouse too. The mouse is held as long as nothing else is open.
#pragma once

#include "game/hud/ControlButtons.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/MovementController.hpp"
#include "game/ui/Joypads.hpp"

namespace game::hud {

class UIHudControlsPanel : public ui::AbstractPanel {
 public:
  void Listen(ui::JoysPlayer& joys, ui::Action onJump, std::function<void(int)> onPress);
  void Unlisten() override;

  int CountActions() const { return static_cast<int>(_actionButtons.size()); }
  UIControlButton& Action(int index) { return *_actionButtons[index]; }

 private:
  void OnFrame() override;

  engine::Ref<ui::UIStick> _stick;
  engine::Ref<ui::UITouchpad> _touchpad;
  std::vector<engine::Ref<UIControlButton>> _actionButtons;
  ui::Action _onJump;
  std::function<void(int)> _onPress;
  FIELDS(UIHudControlsPanel, _stick, _touchpad, _actionButtons)
};

class HudControlsManager : public IHud, public core::IStepable {
 public:
  HudControlsManager(UIHudControlsPanel& view, ui::JoysPlayerSettings& joys,
                     player::MovementController& movement, player::ActivityController& activities,
                     engine::Named<items::IStorage, "belt"> belt, core::PressButton& pressButton,
                     core::SwitchToSlot& switchToSlot);

  std::string Uid() const override { return "Controls"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

  bool IsPaused() const override { return !_listen; }
  void Step() override;

 private:
  void OnPress(int index);
  void OnPressButton(TypeButtons button);
  void OnSwitchToSlot(int index);
  void OnReload(float seconds) { _view->Action(_currentActiveButton).Reload(seconds); }

  engine::Ref<UIHudControlsPanel> _view;
  ui::JoysPlayerSettings& _joys;
  player::MovementController& _movement;
  player::ActivityController& _activities;
  items::IStorage& _belt;
  core::PressButton& _pressButton;
  core::SwitchToSlot& _switchToSlot;
  int _currentActiveButton = 0;
  bool _listen = false;
};

}  // namespace game::hud
