#include "game/enemies/CowardBot.hpp"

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

/// His body drifts where he was struck, for whoever wants what he had.
void CowardBot::Die() {
  constexpr float kDrifting = 0.5f;  // below the edge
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

void CowardBot::Swim() {
  constexpr float kSpeed = 1.6f, kDepth = 1.7f, kPlunge = 3;
  const float seconds = engine::clock::Frame();
  glm::vec3 place = Owner().Position() + Owner().Forward() * kSpeed * seconds;
  place.y = std::max(place.y - kPlunge * seconds, _freePlace.Position.y - kDepth);
  Owner().SetPosition(place);
}

}  // namespace game::enemies
