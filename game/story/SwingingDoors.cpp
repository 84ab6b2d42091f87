#include "game/story/SwingingDoors.hpp"

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::story {

COMPONENT(OpenLighthouseDoor)
COMPONENT(OpenRadioTowerGate)

static void Swing(engine::Object& leaf, float angle) {
  constexpr double kTime = 2;  // seconds
  if (auto* const creak = leaf.Find<engine::AudioSource>()) creak->Play();
  engine::Tween(leaf).TurnLocal({0, 90 + angle, 0}, kTime).Ease(engine::Easing::Linear);
}

void OpenLighthouseDoor::Show() { Swing(*_forRotate, _angle); }

void OpenRadioTowerGate::Show() {
  Swing(*_forRotate1, -_angle);
  Swing(*_forRotate2, _angle);
}

}  // namespace game::story
