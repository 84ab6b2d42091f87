// Runs routines for services, and tells them when the game begins to rest and when it goes on. A game that is
// minimised while another window has the keyboard is still in the same rest.
#pragma once

#include <vector>

#include "engine/app/AppEvents.hpp"
#include "engine/scene/Component.hpp"
#include "game/core/D.hpp"

namespace game::core {

class RoutineHost : public engine::Component {
 public:
  void Inject(engine::AppPaused& paused, engine::AppFocused* focused);

  engine::RunningRoutine StartRoutine(engine::Routine routine) { return Run(std::move(routine)); }
  void StopRoutine(engine::RunningRoutine& routine) { routine.Stop(); }
  void StopAllRoutine() { StopRoutines(); }

  /// Waits for the next step of the physics.
  static engine::Routine Do() { co_await engine::PhysicsStep(); }
  /// A routine that ends at once.
  static engine::Routine Get() { co_return; }

  /// The handler gets true when a rest begins and false when it ends. It is registered only once.
  template <class Listener>
  void ListenOnPause(Listener* listener, void (Listener::*handler)(bool)) {
    D::Log("[Poldra] RoutineHost ListenOnPause");
    _onPause.Leave(listener, handler);
    _onPause.Listen(listener, handler);
  }
  template <class Listener>
  void UnListenOnPause(Listener* listener, void (Listener::*handler)(bool)) {
    D::Log("[Poldra] RoutineHost UnListenOnPause");
    _onPause.Leave(listener, handler);
  }

 private:
  void OnPaused(bool paused);
  void OnFocused(bool focused);
  void FollowRest();

  engine::Signal<bool> _onPause;
  bool _isPaused = false, _isFocused = true, _rests = false;
};

}  // namespace game::core
