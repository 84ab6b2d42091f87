#include "game/player/Hook.hpp"

namespace game::player {

Hook::Hook() : _activityObserver(core::kUseActivity.Own()) {
  _conditionObserver = construction::kReplaceCondition.Read();
  _hook.Listen([this](float distance) { OnCollide(distance); }, [this] { HookDefault(); });
  engine::Bound<core::Swimming>().Listen(this, &Hook::OnSwimming);
  engine::Bound<construction::ReplaceSignals>().Reset.Listen(this, &Hook::HookDefault);
}

/// Whether a throw is under way. False while the arms still swing the hook.
bool Hook::IsUse() { return _isUse && (_hook.Owner().IsActiveItself() || !_routine.IsRunning()); }

void Hook::Disable() {
  _isDisable = true;
  HookDefault();
}

void Hook::Act(const items::Item* item) {
  if (_isSwim || ArmsDrawer::IsAnimate) return;
  if (IsWeapon()) return Weapon::Act(item);
  if (item) {
    UpdateAudioData(item->GetUid());
    _useItem = item->GetUid();
  }
  Press();
}

void Hook::Press() {
  const bool isOut = _hook.Owner().IsActiveItself();
  if (_isUse && !isOut) return HookDefault();  // the last throw never came to its end
  if (!isOut) _routine.Stop();
  if (_routine.IsRunning()) return;
  _isUse = true;
  _activityObserver->SetValue(true);
  _routine = _routineHost.StartRoutine(DoAction());
}

engine::Routine Hook::DoAction() {
  if (_conditionObserver->Value() != construction::ReplaceCondition::None) co_return;
  _hasLanded = false;
  _hook.PressStart();
  _hook.Press();
  co_await engine::NextFrame{};
  PlayRandomInAudio();
  if (!_arms.Use({})) {
    HookDefault();
    co_return;
  }
  co_await engine::Until{[this] { return _hasLanded || !_hook.IsFlying(); }};
  if (!_hook.IsFlying()) {  // the hand has dropped the hook to take something else
    HookDefault();
    co_return;
  }
  _hook.PressStart();  // makes the hook ready to be pulled
  co_await engine::NextFrame{};
  _hook.PressStart();  // pulls the hook
  co_await engine::Until{[this] { return _hook.Press() <= 0.1f; }};
  PlayRandomOutAudio();
  HookDefault();
}

void Hook::OnCollide(float distance) {
  _hasLanded = true;
  PlayRandomActionAudio();
  _statisticsAdd.Fire("hook.dropDistance", distance);
}

void Hook::HookDefault() {
  DisableHook();
  Take();
}

void Hook::Take() {
  for (const std::string& uid : _hook.Take()) {
    _pickables.Take(uid, true);
    _statisticsAdd.Fire("container.collected.any", 1);
  }
}

void Hook::DisableHook() {
  _isUse = false;
  _activityObserver->SetValue(false);
  _routine.Stop();
  if (!ArmsDrawer::IsPickUpAction) _arms.Disable();  // lets a pick-up go on
  _hook.StopPress();
}

}  // namespace game::player
