#include "game/core/RoutineHost.hpp"

#include "engine/scene/Describe.hpp"

namespace game::core {

COMPONENT(RoutineHost)

void RoutineHost::Inject(engine::AppPaused& paused) {
  paused.Leave(this, &RoutineHost::OnPaused);
  paused.Listen(this, &RoutineHost::OnPaused);
}

}  // namespace game::core
