#include "game/ui/WindowsOpenSequencer.hpp"

#include "engine/base/Clock.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"

namespace game::ui {

WindowsOpenSequencer::WindowsOpenSequencer() {
  _tempBlockWindows.Listen(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

/// What opens together with another one doesn't hide it.
void WindowsOpenSequencer::DoInPeace(ui::Action open) {
  const int windows = _windows.OpenWindows();
  if (windows > 1 && windows <= _openBefore) return open();
  _patient.push_back(std::move(open));
}

void WindowsOpenSequencer::Tick() {
  constexpr double kRest = 4;  // seconds
  _openBefore = _windows.OpenWindows();
  if (_openBefore > 1 || _place->Value() == core::PositionType::EnemyAnchor)
    _quietFrom = engine::clock::Game() + kRest;
  if (!MayOpen()) return;
  auto& next = _queue.empty() && !_patient.empty() && IsQuiet() ? _patient : _queue;
  if (next.empty()) return;
  const ui::Action open = std::move(next.front());
  next.pop_front();
  open();
}

bool WindowsOpenSequencer::IsQuiet() const {
  return engine::clock::Game() >= _quietFrom && !IsFighting();
}

bool WindowsOpenSequencer::IsFighting() const {
  constexpr float kFar = 15;  // who steps back from a blow isn't at peace yet
  return _scene.Get<enemies::CheckAggressiveEnemyNear>().IsHunted(kFar);
}

void WindowsOpenSequencer::Dispose() {
  _queue.clear();
  _patient.clear();
  _tempBlockWindows.Leave(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

}  // namespace game::ui
