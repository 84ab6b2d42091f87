#include "game/story/SwingingDoors.hpp"

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::story {

COMPONENT(OpenLighthouseDoor)
COMPONENT(OpenRadioTowerGate)

static glm::vec3 Turned(float angle) { return {0, 90 + angle, 0}; }

static void Swing(engine::Object& leaf, float angle) {
  constexpr double kTime = 2;  // seconds
  if (auto* const creak = leaf.Find<engine::AudioSource>()) creak->Play();
  engine::Tween(leaf).TurnLocal(Turned(angle), kTime).Ease(engine::Easing::Linear);
}

void OpenLighthouseDoor::Show() { Swing(*_forRotate, _angle); }

void OpenRadioTowerGate::Inject(const save::GameDataSaver* gameData) {
  _isOpen = gameData && gameData->Contain("repair.RadioGenerator");
}

void OpenRadioTowerGate::OnCreated() {
  if (!_isOpen) return;
  _forRotate1->SetLocalAngles(Turned(-_angle));
  _forRotate2->SetLocalAngles(Turned(_angle));
}

void OpenRadioTowerGate::Show() {
  if (std::exchange(_isOpen, true)) return;
  Swing(*_forRotate1, -_angle);
  Swing(*_forRotate2, _angle);
}

}  // namespace game::story
