// The controls of the play screen: what walks, looks and jumps. Stick and touchpad hear the keyboard and the
// mouse too. The mouse is held as long as nothing else is open.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/ui/Joypads.hpp"

namespace game::hud {

class UIHudControlsPanel : public ui::AbstractPanel {
 public:
  void Listen(ui::JoysPlayer& joys, ui::Action onJump);
  void Unlisten() override;

 private:
  void OnFrame() override;

  engine::Ref<ui::UIStick> _stick;
  engine::Ref<ui::UITouchpad> _touchpad;
  ui::Action _onJump;
  FIELDS(UIHudControlsPanel, _stick, _touchpad)
};

class HudControlsManager : public IHud {
 public:
  HudControlsManager(UIHudControlsPanel& view, ui::JoysPlayerSettings& joys,
                     player::MovementController& movement)
      : _view(view), _joys(joys), _movement(movement) {}

  std::string Uid() const override { return "Controls"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override { _view->Unlisten(); }

 private:
  engine::Ref<UIHudControlsPanel> _view;
  ui::JoysPlayerSettings& _joys;
  player::MovementController& _movement;
};

}  // namespace game::hud
