// Windows that open by themselves wait here until the player has nothing else open.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

/// Fired with true when something that is no window keeps windows from opening, and with false when that
/// ends. Nothing in the game fires it at present.
struct TempBlockWindows : engine::Signal<bool> {};

class WindowsOpenSequencer : public engine::ITickable, public engine::IDisposable {
 public:
  WindowsOpenSequencer();

  /// `show` opens a window, or shows something in the world that no window should hide.
  void AddInQueue(ui::Action show) { _queue.push_back(std::move(show)); }
  template <class T>
  void AddInQueue() {
    AddInQueue([this] { _windows.Window<T>().Fire(); });
  }
  template <class T, class Value>
  void AddInQueue(Value value) {
    AddInQueue([this, value] { _windows.Window<T, Value>().Fire(value); });
  }

  /// Runs `open` at once while a window is open. During play `open` waits until there was for some seconds no
  /// window, no fight, no visit to a stranger's dove, no swimming, no hook out and no building to place.
  void DoWhenIdle(ui::Action open) {
    if (IsIdle()) return open();
    _patient.push_back(std::move(open));
  }
  template <class T, class... Value>
  void OpenWhenIdle(Value... value) {
    DoWhenIdle([=, this] { _windows.Window<T, Value...>().Fire(value...); });
  }

  /// No window is open or about to open, and the player places no building.
  bool IsFree() const { return MayOpen() && _queue.empty() && !IsBuilding(); }
  /// `IsFree`, and no enemy hunts nearby and nothing waits until the player is idle.
  bool IsFreeAndSafe() const { return IsFree() && _patient.empty() && !IsFighting(); }

  bool IsStartCondition() const { return !_queue.empty() && MayOpen(); }
  void Action() { OpenFirst(_queue); }
  void Tick() override;
  void Dispose() override;

 private:
  bool MayOpen() const { return _windows.OpenWindows() <= 1 && !_isTempWindowBlock; }
  static void OpenFirst(std::deque<ui::Action>& queue);
  bool IsIdle() const;
  static bool IsBuilding();
  bool IsFighting() const;
  void OnTempWindowOpen(bool state) { _isTempWindowBlock = state; }
  void OnSwimming(bool isSwimming) { _isSwimming = isSwimming; }

  std::deque<ui::Action> _queue, _patient;  // `_patient` waits until the player is idle
  bool _isTempWindowBlock = false, _isSwimming = false;
  WindowsController& _windows = engine::Bound();
  TempBlockWindows& _tempBlockWindows = engine::Bound();
  engine::Container& _scene = engine::Bound();  // to get the enemies' service later, which may depend on this
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  std::shared_ptr<core::IObserverLite<bool>> _isHookOut = core::kUseActivity.Read();
  double _idleFrom = 0;  // game time
};

/// Tells which series of windows is running. Offers and gifts outside that series wait until it ends.
struct PriorityWindow {
  enum class WindowNames { NoShowNow, StartOffer };
  static inline engine::Lasting<WindowNames> Current{WindowNames::NoShowNow};
};

}  // namespace game::ui
