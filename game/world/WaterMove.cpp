#include "game/world/WaterMove.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::world {

COMPONENT(WaterMove)

void WaterMove::Move(const glm::vec3& to, float time) {
  engine::Tween(*_water).Move({-to.x, to.y, -to.z}, time).Ease(engine::Easing::Linear).Then([this] {
    Stop();
  });
}

void WaterMove::Stop() {
  engine::StopTweens(*_water);
  _water->SetPosition(glm::vec3(0));
}

}  // namespace game::world
