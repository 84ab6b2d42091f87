// Covers the play screen with a progress ring while the player opens something, then runs an action.
#pragma once

#include "game/core/ScreenSignals.hpp"
#include "game/ui/Progress.hpp"

namespace game::world {

class Opening : public engine::Component {
 public:
  void Inject(core::LockInput& lockInput, core::ScreenStateChange& stateChange);

  void Run(ui::Action endAction);
  void Stop();

 private:
  engine::Routine Wait();

  float _waitTime = 3;  // seconds
  engine::Ref<ui::UIRoundProgressBar> _progress;
  core::LockInput* _lockInput = nullptr;
  core::ScreenStateChange* _stateChange = nullptr;
  ui::Action _action;
  FIELDS(Opening, _waitTime, _progress)
};

}  // namespace game::world
