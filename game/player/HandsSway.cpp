// Moves the hands as if they had weight: they follow the view a little late and swing with the steps.
#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/Movement.hpp"

namespace game::player {

class HandsSway : public engine::Component {
  void OnStarted() override {
    _body = Owner().FindAbove<Movement>();
    _place = Owner().LocalPosition();
    _view = View();
  }

  void OnLateFrame() override {
    const float seconds = engine::clock::Delta();
    if (!_body || seconds <= 0) return;
    const glm::vec2 view = View(), before = std::exchange(_view, view);
    const glm::vec2 turned(std::remainder(view.x - before.x, 360.f),
                           std::remainder(view.y - before.y, 360.f));
    _late = glm::clamp((_late + turned) * std::exp(-9 * seconds), -kLatest, kLatest);

    const glm::vec3 velocity = _body->Velocity();
    const float speed = _body->Grounded() ? glm::length(glm::vec2(velocity.x, velocity.z)) : 0;
    _way += speed * seconds * 2.4f;
    _swing += (std::min(speed / 2, 1.f) - _swing) * (1 - std::exp(-8 * seconds));
    const glm::vec3 steps(std::cos(_way) * 0.012f, -std::abs(std::sin(_way)) * 0.014f, 0);
    Owner().SetLocalPosition(_place + steps * _swing + glm::vec3(-_late.x, _late.y, 0) * 0.004f);
    Owner().SetLocalAngles({_late.y * 0.4f, -_late.x * 0.4f, 0});
  }

  /// Where the view points, in degrees to the right and down.
  glm::vec2 View() const {
    const glm::vec3 angles = Owner().Parent()->Angles();
    return {angles.y, angles.x};
  }

  static constexpr float kLatest = 12;  // degrees

  engine::Ref<Movement> _body;
  glm::vec3 _place{0};
  glm::vec2 _view{0}, _late{0};
  float _way = 0, _swing = 0;
};
COMPONENT(HandsSway)

}  // namespace game::player
