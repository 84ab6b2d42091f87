#include "game/enemies/CowardBot.hpp"

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::enemies {

COMPONENT(CowardBot)

void CowardBot::Inject(core::EnemyEscape& enemyEscape, const map::IDoveEdge* dove) {
  _enemyEscape = &enemyEscape;
  _doveEdge = dove;
}

void CowardBot::Enable(IMortalAnimation& animation, IMover& mover, const EnemyModel& model) {
  _animation = animation;
  _mover = mover;
  _model = model;
  _state = State::Calm;
}

bool CowardBot::Fear() {
  if (_state != State::Calm || !_doveEdge) return false;
  _freePlace = _doveEdge->GetSectionWithOutsideNearPosition(Owner().Position());
  _mover->SetMinDistance(0.2f);
  _mover->SetPoint(_freePlace.Position);
  _state = State::Afraid;
  return true;
}

/// The body of a swimmer floats where he was struck, so that it can be looted.
void CowardBot::Die() {
  constexpr float kDrifting = 0.5f;  // metres below the dove's edge
  if (std::exchange(_state, State::Gone) != State::Swimming) return;
  const glm::vec3 place = Owner().Position();
  engine::Tween(*this).Move({place.x, _freePlace.Position.y - kDrifting, place.z}, 1);
}

void CowardBot::OnFrame() {
  constexpr float kAtEdge = 0.25f, kAway = 12;
  const auto isNear = [&](float distance) {
    return glm::distance(Owner().Position(), _freePlace.Position) < distance;
  };
  if (_state == State::Afraid && isNear(kAtEdge)) Jump();
  if (_state != State::Swimming) return;
  Swim();
  if (isNear(kAway)) return;
  _state = State::Gone;
  _enemyEscape->Fire(_model);
}

void CowardBot::Jump() {
  _state = State::Swimming;
  _mover->Stop();
  Owner().LookAt({_freePlace.SeeToPoint.x, Owner().Position().y, _freePlace.SeeToPoint.z});
  _animation->Fear();
}

/// Moves the stranger over the edge in an arc, on through the water and at last down, so that nobody sees him
/// vanish.
void CowardBot::Swim() {
  constexpr float kFlying = 3.2f, kSwimming = 1.6f;  // metres a second
  constexpr float kDepth = 1.7f, kDives = 10.3f;
  const glm::vec3& from = _freePlace.Position;
  const auto height = [&](const glm::vec3& place) {
    const float way = glm::distance(place, {from.x, place.y, from.z});
    return std::max(way * (0.65f - 0.75f * way), -kDepth) - std::max(way - kDives, 0.f);
  };
  glm::vec3 place = Owner().Position();
  const bool isInAir = height(place) > -kDepth;
  place += Owner().Forward() * (isInAir ? kFlying : kSwimming) * engine::clock::Delta();
  place.y = from.y + height(place);
  Owner().SetPosition(place);
  if (isInAir && height(place) == -kDepth) Owner().Find<engine::AudioSource>()->PlaySound("splash");
}

}  // namespace game::enemies
