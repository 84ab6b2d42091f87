#include "game/ui/WindowsOpenSequencer.hpp"

#include "game/enemies/CheckAggressiveEnemyNear.hpp"

namespace game::ui {

WindowsOpenSequencer::WindowsOpenSequencer() {
  _tempBlockWindows.Listen(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

void WindowsOpenSequencer::Tick() {
  if (_queue.empty() || !MayOpen()) return;
  const ui::Action open = std::move(_queue.front());
  _queue.pop_front();
  open();
}

bool WindowsOpenSequencer::IsFighting() const {
  constexpr float kFar = 15;  // who steps back from a blow isn't at peace yet
  return _scene.Get<enemies::CheckAggressiveEnemyNear>().IsHunted(kFar);
}

void WindowsOpenSequencer::Dispose() {
  _queue.clear();
  _tempBlockWindows.Leave(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

}  // namespace game::ui
