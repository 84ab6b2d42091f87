#include "game/core/RoutineHost.hpp"

#include <utility>

#include "engine/scene/Describe.hpp"

namespace game::core {

COMPONENT(RoutineHost)

void RoutineHost::Inject(engine::AppPaused& paused, engine::AppFocused* focused) {
  paused.Leave(this, &RoutineHost::OnPaused);
  paused.Listen(this, &RoutineHost::OnPaused);
  if (!focused) return;
  focused->Leave(this, &RoutineHost::OnFocused);
  focused->Listen(this, &RoutineHost::OnFocused);
}

void RoutineHost::OnPaused(bool paused) {
  _isPaused = paused;
  FollowRest();
}

void RoutineHost::OnFocused(bool focused) {
  _isFocused = focused;
  FollowRest();
}

void RoutineHost::FollowRest() {
  const bool rests = _isPaused || !_isFocused;
  if (std::exchange(_rests, rests) != rests) _onPause.Fire(rests);
}

}  // namespace game::core
