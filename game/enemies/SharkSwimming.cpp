#include "game/enemies/SharkSwimming.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/Mover.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::enemies {
namespace {

/// In radians; 0 when one of the vectors has no length.
float AngleBetween(const glm::vec3& one, const glm::vec3& other) {
  const float lengths = glm::length(one) * glm::length(other);
  return lengths < 1e-6f ? 0 : std::acos(std::clamp(glm::dot(one, other) / lengths, -1.f, 1.f));
}

/// Turns `heading` towards `wanted` by at most `most` radians.
glm::vec3 Turned(const glm::vec3& heading, const glm::vec3& wanted, float most) {
  const float angle = AngleBetween(heading, wanted);
  if (angle <= most) return glm::length(wanted) > 1e-3f ? glm::normalize(wanted) : heading;
  glm::vec3 axis = glm::cross(heading, wanted);
  if (glm::length(axis) < 1e-3f) axis = {0, 1, 0};  // `wanted` points straight back
  return glm::normalize(glm::angleAxis(most, glm::normalize(axis)) * heading);
}

glm::vec3 Moved(const glm::vec3& from, const glm::vec3& to, float most) {
  const float distance = glm::distance(from, to);
  return distance <= most ? to : from + (to - from) / distance * most;
}

}  // namespace

COMPONENT(BrutalSharkMoveExecutor)
COMPONENT(EnemyAccelerationExecutor)
COMPONENT(BrutalSharkSwimDownExecutor)
COMPONENT(BrutalSharkWayCreator)
COMPONENT(BrutalSharkEndAttackExecutor)
COMPONENT(PlaceInitForShark)
COMPONENT(BrutalSharkDieExecutor)

void BrutalSharkMoveExecutor::Execute(IEnemyManager&, bool isEnable) {
  _isEnable = isEnable;
  _nextLook = 0;
}

void BrutalSharkMoveExecutor::SetSpeed(float speed) {
  _speed = speed;
  if (_animator) _animator->SetFloat("SwimSpeed", speed);
}

void BrutalSharkMoveExecutor::SetAdditionalDown(float metres) {
  constexpr double kHold = 2;
  _additionalDown = metres;
  _diveEnd = engine::clock::Game() + kHold;
}

void BrutalSharkMoveExecutor::OnFrame() {
  if (!_isEnable || _isPause) return;
  const double now = engine::clock::Game();
  const float seconds = engine::clock::Delta();
  if (now >= _nextLook) {
    _nextLook = now + 1;
    AbstractDamageRecipient* const target = _recipients->GetMorePriority(Owner());
    _currentTarget = target ? &target->Owner() : nullptr;
  }
  if (_currentTarget && IsSwimming()) Swim(seconds);
  if (now > _diveEnd) _additionalDown = std::max(_additionalDown - _speedFloatUp * seconds, 0.f);
}

void BrutalSharkMoveExecutor::Swim(float seconds) {
  constexpr float kAhead = glm::radians(10.f), kAside = glm::radians(33.f);
  const glm::vec3 place = Owner().Position(), target = _currentTarget->Position();
  const glm::vec3 down(0, -_additionalDown, 0), way = target + down - place;
  glm::vec3 heading = Owner().Forward();
  const bool isAside = AngleBetween(heading, way) > kAside && glm::distance(place, target) > 1;
  TurnAbout(way);

  const bool isSteady = _additionalDown > 0 || AngleBetween(Flat(heading), Flat(way)) < kAhead;
  heading = Turned(heading, way, (isSteady ? _rotateSpeedDown : 1) * _speed * seconds);
  glm::vec3 next = Moved(place, (isAside ? place + heading : target) + down, _speed * seconds);
  next.y = std::min(next.y, std::max(-_minDeep, place.y - _speed * seconds));  // sinks slowly if too high
  Owner().SetPosition(Afloat(next));
  Owner().LookAt(Owner().Position() + heading);
}

/// The place, moved back into the shark's water if it lies beyond the shore.
glm::vec3 BrutalSharkMoveExecutor::Afloat(glm::vec3 place) const {
  if (_shore <= 0) return place;
  const auto& ring = *Owner().Find<world::Waypoints>();
  const glm::vec3 out = Flat(place - ring.Center());
  const float much = glm::length(out) - ring.GetRadius() - _shore;
  return much > 0 ? place - glm::normalize(out) * much : place;
}

/// Bends the whole body when the shark has to turn back.
void BrutalSharkMoveExecutor::TurnAbout(const glm::vec3& way) {
  constexpr float kBack = glm::radians(120.f);
  constexpr double kPause = 1.4;
  const double now = engine::clock::Game();
  if (!_animator || now < _nextTurn || AngleBetween(Flat(Owner().Forward()), Flat(way)) <= kBack) return;
  _animator->SetTrigger(glm::dot(Owner().Right(), way) > 0 ? "TurnR" : "TurnL");
  _nextTurn = now + kPause;
}

void EnemyAccelerationExecutor::OnFrame() {
  if (_isPause) return;
  const float change = _acceleration * engine::clock::Delta();
  _speed = _isEnable ? std::min(_maxSpeed, _speed + change) : std::max(_minSpeed, _speed - change);
  Owner().Find<BrutalSharkMoveExecutor>()->SetSpeed(_speed);
}

void BrutalSharkWayCreator::Execute(IEnemyManager&, bool isEnable) {
  _point->SetActive(isEnable);
  if (!isEnable) return;
  auto& ring = *Owner().Find<world::Waypoints>();
  const bool isAtHome = Flat(ring.Center()) == glm::vec3(0);
  const float radius = isAtHome ? _builder->GetRadiusForShark(glm::vec3(0)) : 0;
  if (std::exchange(_lastRadius, radius) != radius && isAtHome) ring.SetSizeArea(radius);
  _point->SetPosition(ring.GetNextPoint());
}

void BrutalSharkDieExecutor::Execute(IEnemyManager&, bool isEnable) {
  _isEnable = isEnable;
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Death");
  if (auto* const loot = Owner().Find<world::DropContainerComponent>()) loot->SetEnabled(true);
  Owner().SetLayer(engine::LayerNumber("DropContainer"));
  Owner().SetTag("DropContainer");
  Owner().Find<player::DamageView>()->CreateMarkerForPickUp();
}

void BrutalSharkDieExecutor::OnFrame() {
  const glm::vec3 place = Owner().Position();
  if (!_isEnable || place.y >= -_floatUp) return;
  const float seconds = engine::clock::Delta();
  Owner().SetPosition(Moved(place, {place.x, -_floatUp, place.z}, seconds));
  Owner().LookAt(Owner().Position() + Turned(Owner().Forward(), Flat(Owner().Forward()), seconds));
}

}  // namespace game::enemies
