// Ties sticks and action buttons to the player, and lets the buttons around them listen.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/HudButton.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/QuestFlashing.hpp"
#include "game/player/ActivityController.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::startup {
class MusicPlayer;
}

namespace game::hud {

class HudControlsManager : public ui::AbstractPanelManager<UIHudControlsPanel, IHud>, public core::IStepable {
 public:
  HudControlsManager();

  std::string Uid() const override { return "Controls"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

  bool IsPaused() const override { return _situation.IsPaused(); }
  void Step() override;

  void StartFlashing(bool all) { _flashing.Start(all); }

 private:
  /// Signals that the controls hear only while no window is open.
  struct Signals {
    core::ScreenStateChange& Screen = engine::Bound();
    core::LockInput& LockInput = engine::Bound();
    core::Swimming& Swimming = engine::Bound();
    core::StatisticsAdd& Statistics = engine::Bound();
    core::SharkAttacked& Shark = engine::Bound();
    core::PressButton& Press = engine::Bound();
    core::SwitchToSlot& Slot = engine::Bound();
  };

  void ListenToView();
  void UnlistenToView();
  void StartMusic();

  void OnExit();
  void OnPress(int index, bool pressed, engine::PointerEvent* finger);
  void Press(int index, bool isKey);
  void MarkInHand();
  void OnBuilding() { _view->ShowActionButtons(false); }
  void OnBuilt() { _view->ShowActionButtons(true); }
  void OnLockInput(float seconds);
  void OnSwimming(bool /*swims*/) { _view->SetPower(0); }
  void OnStatistics(const std::string& key, double amount);
  void OnSharkAttacked(bool /*attacks*/) { _replace.Reset.Fire(); }
  void OnPressButton(core::TypeButtons button);
  void OnSwitchToSlot(int index);
  void OnReload(float seconds) { _view->StartReload(seconds); }

  PlayerSituation& _situation = engine::Bound();
  const engine::All<HudButton> _buttons = engine::Bound();
  Signals _signals;
  core::OpenWindow& _openWindow = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  QuestFlashing& _flashing = engine::Bound();
  ui::JoysPlayerSettings& _joys = engine::Bound();
  ui::WindowKeys& _windowKeys = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  items::IStorage& _belt = engine::Bound("belt");
  engine::Ref<UIHudBeltPanel> _beltView = engine::Bound();
  player::ActivityController& _activities = engine::Bound();
  startup::MusicPlayer* _music = engine::Bound();
  bool _listen = false;
  int _currentActiveButton = 0;
};

}  // namespace game::hud
