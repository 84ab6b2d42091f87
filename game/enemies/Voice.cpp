#include "game/enemies/Voice.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"

namespace game::enemies {

COMPONENT(Voice)

void Voice::ScheduleIdle() { _next = engine::clock::Game() + engine::Chance().Float(_pause.x, _pause.y); }

void Voice::Cry(const std::string& what) {
  _source->PlaySound(_name + "-" + what);
  if (what == "death")
    SetEnabled(false);
  else
    ScheduleIdle();
}

void Voice::OnFrame() {
  if (!_isPause && engine::clock::Game() >= _next) Cry("idle");
}

}  // namespace game::enemies
