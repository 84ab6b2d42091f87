#include "game/hud/HudControlsManager.hpp"

#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::hud {

HudControlsManager::HudControlsManager() {
  engine::Bound<core::ScreenMessage>().Listen(&*_view, &UIHudControlsPanel::ShowItemGet);
  _replace.Init.Listen(this, &HudControlsManager::OnBuilding);
  _replace.Craft.Listen(this, &HudControlsManager::OnBuilding);
  _replace.Reset.Listen(this, &HudControlsManager::OnBuilt);
  _activities.Init(_view->GetAmountActionButtons(), _belt);
}

void HudControlsManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->Owner().MoveToFirst();  // behind all other panels, so that a finger beside them turns the view
  for (HudButton* const button : _buttons) {
    button->Attach(_view->RoomForButtons());
    if (button->OpensWindow()) _windowKeys.ListenKey(button->Key(), [button] { button->Click(); });
  }
}

void HudControlsManager::Listen() {
  if (save::UpdateManager::IsUpdateGame && core::Lessons::TutorialDone)
    _signals.Statistics.Fire("quest.end.EventQuest.Workshop2"_quest, 1);
  _openWindow.Fire("Hud", true);
  if (std::exchange(_listen, true)) return;
  _signals.Screen.Listen(&*_view, &UIHudControlsPanel::OnScreenStateChange);
  _situation.SetScreenState(core::ScreenState::None);
  ListenToView();
  _signals.LockInput.Listen(this, &HudControlsManager::OnLockInput);
  _signals.Swimming.Listen(this, &HudControlsManager::OnSwimming);
  _signals.Statistics.Listen(this, &HudControlsManager::OnStatistics);
  _signals.Shark.Listen(this, &HudControlsManager::OnSharkAttacked);
  _signals.Press.Listen(this, &HudControlsManager::OnPressButton);
  _signals.Slot.Listen(this, &HudControlsManager::OnSwitchToSlot);
  player::ArmsDrawer::Reload.Listen(this, &HudControlsManager::OnReload);
  MarkInHand();
  StartFlashing(false);
  StartMusic();
}

void HudControlsManager::Unlisten() {
  if (!std::exchange(_listen, false)) return;
  UnlistenToView();
  if (_view) _signals.Screen.Leave(&*_view, &UIHudControlsPanel::OnScreenStateChange);
  _signals.LockInput.Leave(this, &HudControlsManager::OnLockInput);
  _signals.Swimming.Leave(this, &HudControlsManager::OnSwimming);
  _signals.Statistics.Leave(this, &HudControlsManager::OnStatistics);
  _signals.Shark.Leave(this, &HudControlsManager::OnSharkAttacked);
  _signals.Press.Leave(this, &HudControlsManager::OnPressButton);
  _signals.Slot.Leave(this, &HudControlsManager::OnSwitchToSlot);
  player::ArmsDrawer::Reload.Leave(this, &HudControlsManager::OnReload);
}

void HudControlsManager::ListenToView() {
  _view->Listen(
      _joys.Joys(),
      [this](int index, bool pressed, engine::PointerEvent* finger) { OnPress(index, pressed, finger); },
      [this](int index) { Press(index, true); });
  _view->ActivateActionButton(_currentActiveButton);
  for (HudButton* const button : _buttons) button->Listen();
  _windowKeys.ListenEscape([this] { OnExit(); });
}

void HudControlsManager::UnlistenToView() {
  _windowKeys.UnlistenEscape();
  for (HudButton* const button : _buttons) button->Unlisten();
  if (_view) _view->Unlisten();
}

void HudControlsManager::StartMusic() {
  engine::Later(*_view, 0.5, [this] {
    if (_music && _situation.Place() == core::PositionType::Anchor && !_music->IsDanger())
      _music->Play(startup::MusicType::Main, true);
  }).RealTime();
}

void HudControlsManager::OnExit() {
  if (_situation.IsBuilding()) return;  // the panel of building mode hears Escape itself
  if (_situation.Screen() == core::ScreenState::None) _windows.Window<windows::ExitFromGameManager>().Fire();
}

void HudControlsManager::Step() {
  for (HudButton* const button : _buttons) button->Refresh();
  const std::vector<bool> uses = _activities.GetUses();
  for (int index = 0; index < _view->GetAmountActionButtons(); ++index) {
    const std::string& icon = _activities.GetActiveIcons()[index];
    if (icon.empty())
      _view->SetAction(index, "icon_button_0" + std::to_string(index + 1), true, 0);  // an empty hand
    else
      _view->SetAction(index, icon, uses[index], _activities.GetDurability(index));
    _view->SetAmmo(index, _activities.GetAmountAmmo(index));
    if (const int rounds = _activities.GetRounds(index); rounds >= 0) _beltView->ShowRounds(index, rounds);
  }
  _view->SetBlink(0, _activities.IsBlinkingIcon());
}

void HudControlsManager::OnPress(int index, bool pressed, engine::PointerEvent* finger) {
  if (finger && !_situation.IsPaused()) _view->LookTouchpad().OnActivityPresed(*finger);
  if (pressed) Press(index, false);
}

void HudControlsManager::Press(int index, bool isKey) {
  if (_situation.IsPaused() || !_activities.PressButton(index, isKey)) return;
  _view->ActivateActionButton(index);
  _currentActiveButton = index;
  MarkInHand();
}

/// Selects the belt's cell whose item is in the player's hand. An open backpack may have selected another
/// cell.
void HudControlsManager::MarkInHand() {
  for (int cell = 0; cell < _belt.Length(); ++cell)
    _belt.Cells()[cell]->Selected = cell == _currentActiveButton;
  _belt.Fire();
}

void HudControlsManager::OnPressButton(core::TypeButtons button) {
  _view->PressActionButton(button == core::TypeButtons::Active  ? _currentActiveButton
                           : button == core::TypeButtons::First ? 0
                                                                : 1);
}

void HudControlsManager::OnSwitchToSlot(int index) {
  if ((index == 0 || index == 1) && index != _currentActiveButton) _view->PressActionButton(index);
}

void HudControlsManager::OnLockInput(float seconds) {
  UnlistenToView();
  engine::Later(*_view, seconds, [this] {
    if (_listen) ListenToView();  // a window may have opened meanwhile
  }).RealTime();
}

void HudControlsManager::OnStatistics(const std::string& key, double amount) {
  if (key.starts_with("show.damage.")) _view->ShowEnemyDamage(static_cast<int>(amount));
}

}  // namespace game::hud
