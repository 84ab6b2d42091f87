#include "game/ui/WindowsController.hpp"

#include "engine/base/Log.hpp"
#include "engine/interface/Pointer.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::ui {

void NavigationStack::ShowOpened(IWindowManager& controller) {
  if (const Action open = std::exchange(_onOpenWindow, nullptr)) open();
  controller.Show();
}

void NavigationStack::Push(IWindowManager& controller) {
  const Action open = std::exchange(_onOpenWindow, nullptr);  // a window that closes may open another
  const auto show = [this, open, &controller] {
    _onOpenWindow = open;
    ShowOpened(controller);
  };
  EndAnimation();

  const bool isPopUp = dynamic_cast<IPopUp*>(&controller);
  IWindowManager* top = Top();
  if (top && !isPopUp) {
    if (dynamic_cast<IRootWindow*>(&controller)) {
      while (_stack.size() > 1 && !dynamic_cast<IRootWindow*>(Top())) DoPop();
      // Removes older entries of this window, which would come back with the new value.
      if (_stack.size() > 2)
        _stack.erase(std::remove(_stack.begin() + 1, _stack.end() - 1, &controller), _stack.end() - 1);
    }
    top = Top();
    const bool isFirst = _stack.size() == 1;
    _stack.push_back(&controller);  // before `Show`, which may open a popup over this window
    try {
      top->Hide(show);
    } catch (...) {
      if (Top() == &controller) _stack.pop_back();
      controller.Hide([top] { top->Show(); });  // shows the previous window again
      throw;
    }
    if (isFirst) _onPause.Fire(true);
    return OnChanged();
  }
  if (top) top->Unlisten();

  _stack.push_back(&controller);
  if (_stack.size() == 2) _onPause.Fire(true);
  try {
    show();
    if (isPopUp) controller.Animate();
  } catch (...) {
    DoPop();
    throw;
  }
  OnChanged();
}

void NavigationStack::OnChanged() {
  engine::Pointer::Renew();
  // The player sees the top window, and through popups those below.
  const auto lowest = std::find_if(_stack.rbegin(), _stack.rend(),
                                   [](IWindowManager* window) { return !dynamic_cast<IPopUp*>(window); });
  const auto end = lowest == _stack.rend() ? lowest : std::next(lowest);
  const bool isPaused = std::any_of(
      _stack.rbegin(), end, [](IWindowManager* window) { return dynamic_cast<IPausesTime*>(window); });
  if (std::exchange(_isTimePaused, isPaused) != isPaused) _onPauseTime.Fire(isPaused);
}

void NavigationStack::Pop() {
  if (_stack.size() <= 1) return;
  core::AudioPlayer::PlayInScene(core::SoundType::Close);
  if (!dynamic_cast<IPopUp*>(Top())) return DoPop();
  _isAnimation = true;
  Top()->Unlisten();  // or keys could still press its buttons
  Top()->HideWithAnimation([this] { EndAnimation(); });
  OnChanged();
}

void NavigationStack::EndAnimation() {
  if (_isAnimation) DoPop();
}

void NavigationStack::DoPop() {
  if (_stack.size() < 2) return;
  _isAnimation = false;
  IWindowManager* const removed = Top();
  do {  // a window opened several times in a row leaves in one step
    _stack.pop_back();
  } while (_stack.size() >= 2 && Top() == removed);

  const bool wasPopUp = dynamic_cast<IPopUp*>(removed);
  // Removes older entries of a popup as well. Its only view is hidden now, so they would block the game.
  if (wasPopUp) _stack.erase(std::remove(_stack.begin() + 1, _stack.end(), removed), _stack.end());
  IWindowManager* const top = Top();
  removed->Hide([=] { wasPopUp ? top->Listen() : top->Show(); });
  if (_stack.size() == 1) _onPause.Fire(false);
  OnChanged();
}

void NavigationStack::PopFull() {
  if (_stack.size() > 1) core::AudioPlayer::PlayInScene(core::SoundType::Close);
  do DoPop();
  while (_stack.size() > 1);
}

void NavigationStack::Close(IWindowManager& controller) {
  if (Top() == &controller) return DoPop();
  const auto place = std::find(_stack.begin(), _stack.end(), &controller);
  if (place == _stack.begin() || place == _stack.end()) return;
  IWindowManager &below = **std::prev(place), &above = **std::next(place);
  _stack.erase(place);
  if (!dynamic_cast<IPopUp*>(&above)) return;  // covered by a full window above
  controller.Hide([&] {
    if (!dynamic_cast<IPopUp*>(&controller)) below.Show();
  });
  below.Unlisten();
  OnChanged();
}

void NavigationStack::Unload() {
  IWindowManager* const top = Top();
  _stack.clear();
  if (top) top->Unlisten();
}

WindowsController::WindowsController() {
  _onBack.Listen(this, &WindowsController::StackPopup);
  engine::Bound<core::OnBackWindow>().Listen(this, &WindowsController::OnBackFrom);
  engine::Bound<core::OnBackFull>().Listen(this, &WindowsController::CloseAllWindows);
  _unloadLevel.Listen(this, &WindowsController::Dispose);
}

IWindowManager* WindowsController::Manager(const engine::Type& type) {
  if (IWindowManager* const manager = _container.GetAs<IWindowManager>(type)) return manager;
  engine::LogError("nobody has bound the window of " + type.Name());
  return nullptr;
}

void WindowsController::Close(IWindowManager& window) {
  if (!_stack.IsOpen(window)) return;
  if (!_stack.IsTop(window)) _stack.EndAnimation();  // a popup that is just leaving above
  _stack.IsTop(window) ? _onBack.Fire() : _stack.Close(window);
}

void WindowsController::NextWindowNow() {
  if (_nextOpenWindows.empty()) return;
  const Action open = std::move(_nextOpenWindows.front());
  _nextOpenWindows.pop_front();
  open();
}

void WindowsController::StackPopup() {
  _stack.Pop();
  NextWindowNow();
}

void WindowsController::OnBackFrom(const std::string&) { StackPopup(); }

void WindowsController::CloseAllWindows() {
  _stack.PopFull();
  NextWindowNow();
}

void WindowsController::Dispose() {
  _stack.Unload();
  _unloadLevel.Unlisten(this, &WindowsController::Dispose);
}

}  // namespace game::ui
