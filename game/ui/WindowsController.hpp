// Opens and closes windows. Features never show or hide a window directly. They open it by
// `WindowsController::Window` and close it by `Close`.
#pragma once

#include <algorithm>
#include <deque>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/container/Container.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/ui/Window.hpp"

namespace game::ui {

/// The open windows of a scene. The first one is the base and never leaves.
class NavigationStack {
 public:
  void Push(IWindowManager& controller);
  /// Opens the window with a value, which the window gets just before it is shown.
  template <class T>
  void Push(IWindowManager& controller, T value) {
    auto* const open = dynamic_cast<IOpen<T>*>(&controller);
    if (!open) throw std::logic_error("This window need to inhereited from IOpen<T> class for open");
    _onOpenWindow = [open, value] { open->Open(value); };
    Push(controller);
  }

  void Pop();  // popups animate out first
  void DoPop();
  void PopFull();
  void EndAnimation();  // lets a popup that is just leaving go at once
  /// Closes this window alone, wherever it lies in the stack.
  void Close(IWindowManager& controller);
  int OpenWindows() const { return static_cast<int>(_stack.size()); }
  bool IsTop(const IWindowManager& controller) const { return Top() == &controller; }
  bool IsOpen(const IWindowManager& controller) const { return std::ranges::count(_stack, &controller) > 0; }
  void Unload();  // forgets everything; the views end with their scene

 private:
  void ShowOpened(IWindowManager& controller);

  IWindowManager* Top() const { return _stack.empty() ? nullptr : _stack.back(); }
  /// Called when other windows have become visible. Fires `core::PauseSettings` when time has to stop or to
  /// go on.
  void OnChanged();

  Action _onOpenWindow;
  std::vector<IWindowManager*> _stack;
  core::Pause& _onPause = engine::Bound();
  core::PauseSettings& _onPauseTime = engine::Bound();
  bool _isAnimation = false;  // a popup is leaving and still on the stack
  bool _isTimePaused = false;
};

/// A signal that opens one window. It has a single listener.
template <class T, class... Value>
class OpenSignal {
 public:
  using Listener = std::function<void(Value...)>;

  void Listen(Listener listener) { _listener = std::move(listener); }
  void Unlisten() { _listener = nullptr; }
  bool HasHandler() const { return static_cast<bool>(_listener); }
  int NumHandlers() const { return HasHandler() ? 1 : 0; }
  void Fire(Value... value) const {
    if (_listener) _listener(value...);
  }

 private:
  Listener _listener;
};

class WindowsController {
 public:
  WindowsController();

  /// A signal that opens the window of this logic. T may be a class that is only declared.
  template <class T>
  OpenSignal<T> Window() {
    OpenSignal<T> signal;
    signal.Listen([this] { Open<T>(); });
    return signal;
  }
  template <class T, class Value>
  OpenSignal<T, Value> Window() {
    OpenSignal<T, Value> signal;
    signal.Listen([this](Value value) { Open<T, Value>(value); });
    return signal;
  }

  /// Closes this window alone, also when others have opened over it meanwhile. Does nothing once it has
  /// closed.
  void Close(IWindowManager& window);
  template <class T>
  void Close() {
    if (IWindowManager* manager = Manager(engine::kType<T>)) Close(*manager);
  }

  /// Opens the window after the next back signal.
  template <class T>
  void OpenNext() {
    _nextOpenWindows.push_back([this] { Open<T>(); });
  }
  void NextWindowNow();

  template <class T>
  bool Has() const {
    return _container.GetAs<IWindowManager>(engine::kType<T>);
  }
  void CloseAllWindows();
  int OpenWindows() const { return _stack.OpenWindows(); }
  /// True also while another window covers `window`. In its `Unlisten` a window can ask this to learn whether
  /// it will come back.
  bool IsOpen(const IWindowManager& window) const { return _stack.IsOpen(window); }

 private:
  template <class T>
  void Open() {
    if (IWindowManager* manager = Manager(engine::kType<T>)) _stack.Push(*manager);
  }
  template <class T, class Value>
  void Open(Value value) {
    if (IWindowManager* manager = Manager(engine::kType<T>)) _stack.Push<Value>(*manager, value);
  }
  IWindowManager* Manager(const engine::Type& type);
  void StackPopup();
  void OnBackFrom(const std::string& window);
  void Dispose();

  core::UnloadLevel& _unloadLevel = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  NavigationStack& _stack = engine::Bound();
  engine::Container& _container = engine::Bound();
  std::deque<Action> _nextOpenWindows;
};

}  // namespace game::ui
