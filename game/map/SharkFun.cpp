// A shark's fin that swims in circles between the islands of the map.
#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::map {

class SharkFun : public engine::Component {
  void OnStarted() override { GoOn(); }

  void GoOn() {
    constexpr double kTurn = 0.8;
    const glm::vec2 point = _points[_current++ % _points.size()];
    const glm::vec3 next = Owner().Parent()->Position() + glm::vec3(point.x, 0, point.y);
    engine::Tween(*this).LookAt(next, kTurn).RealTime();
    engine::Tween(*this)
        .Move(next, glm::distance(Owner().Position(), next) / _speed)
        .Ease(engine::Easing::Linear)
        .RealTime()
        .Then([this] { GoOn(); });
  }

  std::vector<glm::vec2> _points;  // in units of the map
  float _speed = 2;                // units of the map a second
  FIELDS(SharkFun, _points, _speed)

  size_t _current = 0;
};
COMPONENT(SharkFun)

}  // namespace game::map
