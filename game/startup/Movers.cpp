#include "game/startup/Movers.hpp"

#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::startup {

void AnimationMoveCircle::OnFrame() {
  const double way = engine::clock::Game() * _speed;
  Owner().SetPosition(_position - glm::vec3(std::sin(way), std::cos(way), 0) * _radius);
}

void AxisRotator::OnStarted() {
  if (isLasting) Turn(static_cast<float>(engine::clock::Game()));
}

void AxisRotator::OnFrame() { Turn(engine::clock::Delta()); }

void AxisRotator::Turn(float seconds) {
  Owner().SetLocalRotation(Owner().LocalRotation() * engine::FromAngles(Axis * seconds * smooth));
}

void Dolphin::Swim(bool away) {
  const float end = away ? DISTANCE : -DISTANCE;
  if (away) Owner().SetPosition({-7, DEEP, -DISTANCE});
  Owner().LookAt({-7, DEEP + 0.5f, 0});
  engine::Tween(*this).Move({-7, DEEP, end}, TIME).Then([this, away] { Swim(!away); });
}

bool AtHours::IsWithin(int hour, const glm::ivec2& hours) {
  const bool isAfter = hour >= hours.x, isBefore = hour < hours.y;
  return hours.x <= hours.y ? isAfter && isBefore : isAfter || isBefore;
}

void AtHours::OnFrame() {
  const bool isTheirHour = IsWithin(_hour->Value(), _hours);
  for (engine::Object* const child : Owner().Children()) child->SetActive(isTheirHour);
}

void OpenDoor::Open() { engine::Tween(*this).Turn({-90, 0, 60}, 3.5); }

void Explosion::Boom() {
  for (engine::RigidBody* const body : Owner().FindAllBelow<engine::RigidBody>()) {
    body->SetKinematic(false);
    body->SetGravity(true);
    const auto aside = [] { return static_cast<float>(engine::Chance().Int(-20, 20)); };
    const float x = aside(), y = aside();
    body->AddForce({x, y, -40});
  }
  SetEnabled(false);
  _interactionEnable->Fire("VodkaBox1");
}

void ClothColor::OnCreated() { SetColor(engine::Chance().Int(0, static_cast<int>(_colors.size()))); }

void ClothColor::SetColor(int index) {
  for (engine::Model* const model : Owner().FindAllBelow<engine::Model>(engine::Search::InactiveToo))
    model->SetOverride(_colors.at(index));
}

COMPONENT(AnimationMoveCircle)
COMPONENT(AtHours)
COMPONENT(AxisRotator)
COMPONENT(Dolphin)
COMPONENT(OpenDoor)
COMPONENT(Explosion)
COMPONENT(FoundationChanger)
COMPONENT(ClothColor)

}  // namespace game::startup
