#include "game/ui/WindowsOpenSequencer.hpp"

#include "engine/base/Clock.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"

namespace game::ui {

WindowsOpenSequencer::WindowsOpenSequencer() {
  _tempBlockWindows.Listen(this, &WindowsOpenSequencer::OnTempWindowOpen);
  engine::Bound<core::Swimming>().Listen(this, &WindowsOpenSequencer::OnSwimming);
}

void WindowsOpenSequencer::Tick() {
  constexpr double kRest = 4;  // seconds
  const bool isGuest = _place->Value() == core::PositionType::EnemyAnchor;
  if (_windows.OpenWindows() > 1 || isGuest || _isSwimming || _isHookOut->Value() || IsBuilding() ||
      IsFighting())
    _idleFrom = engine::clock::Game() + kRest;
  if (IsStartCondition()) return Action();
  if (!_patient.empty() && MayOpen() && IsIdle()) OpenFirst(_patient);
}

void WindowsOpenSequencer::OpenFirst(std::deque<ui::Action>& queue) {
  if (queue.empty()) return;
  const ui::Action open = std::move(queue.front());
  queue.pop_front();
  open();
}

bool WindowsOpenSequencer::IsIdle() const {
  return _windows.OpenWindows() > 1 || (engine::clock::Game() >= _idleFrom && !IsFighting());
}

bool WindowsOpenSequencer::IsBuilding() { return construction::ReplaceSignals::IsReplace; }

bool WindowsOpenSequencer::IsFighting() const {
  constexpr float kFar = 30;  // metres; stepping back from a blow doesn't end a fight
  return _scene.Get<enemies::CheckAggressiveEnemyNear>().IsHunted(kFar);
}

void WindowsOpenSequencer::Dispose() {
  _queue.clear();
  _patient.clear();
  _tempBlockWindows.Leave(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

}  // namespace game::ui
