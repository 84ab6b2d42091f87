// A plainer main menu, without notices. Nothing in the game shows it at present.
#pragma once

#include "game/startup/GameLauncher.hpp"
#include "game/startup/SidePanel.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class MainScreenWindow : public WindowWithSidePanel {
 public:
  void Listen(const ui::Action& onPlay, const ui::Action& onSandbox);

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _startSandboxButton;
  FIELDS(MainScreenWindow, _playButton, _startSandboxButton)
};

class MainScreenWindowManager : public ui::AbstractWindowManager<MainScreenWindow> {
 public:
  void Show() override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnPlay();
  void OnSandbox();

  SidePanelManager& _sidePanel = engine::Bound();
  GameLauncher& _launcher = engine::Bound();
  ui::WindowKeys& _windowKeys = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::startup
