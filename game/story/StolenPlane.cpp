#include "game/story/StolenPlane.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::story {

COMPONENT(StolenPlane)

void StolenPlane::OnStarted() {
  constexpr double kRoll = 3.5, kClimb = 4;                               // seconds
  constexpr float kRunway = 50, kWay = 190, kHeight = 34, kUpwards = 14;  // metres, degrees
  engine::Object& plane = Owner();
  const glm::vec3 nose = -plane.Forward(), place = plane.Position();
  const glm::vec3 end = place + nose * kWay + glm::vec3(0, kHeight, 0);
  if (_lookAt) _lookAt->Fire(place, 0.6f);
  engine::Later(*this, 1.6, [this, end] {
    if (_lookAt) _lookAt->Fire(end, 3);
  });
  engine::Sequence(*this)
      .Add(engine::Tween(*this).Move(place + nose * kRunway, kRoll).Ease(engine::Easing::InQuad))
      .Add(engine::Tween(*this).Move(end, kClimb).Ease(engine::Easing::Linear))
      .With(engine::Tween(*this).TurnBy({kUpwards, 0, 0}, 0.8))
      .Call([this] { BlowUp(); })
      .Run();
}

void StolenPlane::BlowUp() {
  _look->SetActive(false);
  _blast->SetActive(true);
}

}  // namespace game::story
