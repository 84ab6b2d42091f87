#include "game/world/Opening.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::world {

COMPONENT(Opening)

void Opening::Inject(core::LockInput& lockInput, core::ScreenStateChange& stateChange) {
  _lockInput = &lockInput;
  _stateChange = &stateChange;
}

void Opening::Run(ui::Action endAction) {
  _action = std::move(endAction);
  _stateChange->Fire(core::ScreenState::Opening);
  ui::UIHudController::Take(Owner());
  Owner().SetActive(true);
  _progress->StartProgress(_waitTime);
  Component::Run(Wait());
}

engine::Routine Opening::Wait() {
  _lockInput->Fire(_waitTime);
  co_await engine::Seconds{_waitTime};
  Stop();
}

void Opening::Stop() {
  Owner().SetActive(false);
  _stateChange->Fire(core::ScreenState::None);
  ui::Do(std::exchange(_action, nullptr));
}

}  // namespace game::world
