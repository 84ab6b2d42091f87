#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::ui {

WindowsOpenSequencer::WindowsOpenSequencer() {
  _tempBlockWindows.Listen(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

void WindowsOpenSequencer::Tick() {
  if (_queue.empty() || _windows.OpenWindows() > 1 || _isTempWindowBlock) return;
  const ui::Action open = std::move(_queue.front());
  _queue.pop_front();
  open();
}

void WindowsOpenSequencer::Dispose() {
  _queue.clear();
  _tempBlockWindows.Leave(this, &WindowsOpenSequencer::OnTempWindowOpen);
}

}  // namespace game::ui
