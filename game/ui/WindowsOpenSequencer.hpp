// Windows that open by themselves wait here until the player has nothing else open.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

/// Something that is on no stack is on the screen, and no window may open.
struct TempBlockWindows : engine::Signal<bool> {};

class WindowsOpenSequencer : public engine::ITickable, public engine::IDisposable {
 public:
  WindowsOpenSequencer();

  /// Opens a window, or shows something in the world that none should hide.
  void AddInQueue(ui::Action show) { _queue.push_back(std::move(show)); }
  template <class T>
  void AddInQueue() {
    AddInQueue([this] { _windows.Window<T>().Fire(); });
  }
  template <class T, class Value>
  void AddInQueue(Value value) {
    AddInQueue([this, value] { _windows.Window<T, Value>().Fire(value); });
  }

  /// At once for who is in a window. Who plays gets his breath first: no fight, nobody's guest, not in the
  /// water, no hook out, nothing to put down, and none of that just before, nor another window.
  void DoInPeace(ui::Action open) {
    if (IsQuiet()) return open();
    _patient.push_back(std::move(open));
  }
  template <class T, class... Value>
  void OpenInPeace(Value... value) {
    DoInPeace([=, this] { _windows.Window<T, Value...>().Fire(value...); });
  }

  /// The player has nothing else open or about to open, and nothing to put down.
  bool IsFree() const { return MayOpen() && _queue.empty() && !IsBuilding(); }
  /// Nor anybody to fight with.
  bool IsPeace() const { return IsFree() && _patient.empty() && !IsFighting(); }

  bool IsStartCondition() const { return !_queue.empty() && MayOpen(); }
  void Action() { OpenFirst(_queue); }
  void Tick() override;
  void Dispose() override;

 private:
  bool MayOpen() const { return _windows.OpenWindows() <= 1 && !_isTempWindowBlock; }
  static void OpenFirst(std::deque<ui::Action>& queue);
  bool IsQuiet() const;
  static bool IsBuilding();
  bool IsFighting() const;
  void OnTempWindowOpen(bool state) { _isTempWindowBlock = state; }
  void OnSwimming(bool isSwimming) { _isSwimming = isSwimming; }

  std::deque<ui::Action> _queue, _patient;  // those wait for a quiet moment
  bool _isTempWindowBlock = false, _isSwimming = false;
  WindowsController& _windows = engine::Bound();
  TempBlockWindows& _tempBlockWindows = engine::Bound();
  engine::Container& _scene = engine::Bound();  // whose enemies may open windows themselves
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  std::shared_ptr<core::IObserverLite<bool>> _isHookOut = core::kUseActivity.Read();
  double _quietFrom = 0;  // game time
};

/// Raised while a row of windows runs that others must not break into.
struct PriorityWindow {
  enum class WindowNames { NoShowNow, StartOffer };
  static inline engine::Lasting<WindowNames> Current{WindowNames::NoShowNow};
};

}  // namespace game::ui
