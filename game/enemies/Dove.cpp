#include "game/enemies/Dove.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::enemies {

COMPONENT(Dove)

void Dove::Initialiaze(const glm::vec3& playerPosition) {
  if (IsMove) return;
  const auto astern = [&](float metres) { return playerPosition - glm::vec3(0, 0.75f, metres); };
  _endPosition = astern(_endDistanceFromPlayer);
  Owner().SetPosition(astern(_startDistanceFromPlayer));
  Owner().SetActive(true);
}

void Dove::Move(ui::Action onEnd) {
  IsMove = true;
  engine::Tween(*this).Move(_endPosition, _timeForMoved).Then(std::move(onEnd));
}

void Dove::Destroy() {
  engine::StopTweens(*this);
  engine::Tween(*this).Move(GetPosition() - glm::vec3(0, _depthForSink, 0), _timeToSink).Then([this] {
    IsMove = false;
    Owner().SetActive(false);
  });
}

}  // namespace game::enemies
