#include "game/enemies/AnimatorManager.hpp"

#include "engine/base/Clock.hpp"

namespace game::enemies {

AnimatorManager::AnimatorManager(const engine::Object& body)
    : _animator(body.Find<engine::Animator>()), _voice(body.Find<Voice>()) {
  if (!_animator) throw engine::AbsentError(body.Name() + " has no animator");
}

void AnimatorManager::SetMove(bool move) {
  _animator->SetBool("Move", move);
  if (!move) SetSpeed(0);
}

void AnimatorManager::SetAlarm(bool alarm) {
  if (std::exchange(_alarm, alarm) == alarm) return;
  _animator->SetBool("Alarm", alarm);
  constexpr double kAgain = 8;  // seconds after an alarm in which another alarm is silent
  const double now = engine::clock::Game();
  if (alarm && now - std::exchange(_noticed, now) > kAgain) Cry("notice");
}

void AnimatorManager::Attack() {
  _animator->SetTrigger("Hit");
  Cry("attack");
}

void AnimatorManager::Suffer(const char* movement) {
  Cry("hurt");
  // A busy enemy doesn't flinch, so that hits can't interrupt its blows.
  if (_animator->GetBool("Alive") && !IsBusy()) _animator->SetTrigger(movement);
}

void AnimatorManager::Die() {
  _animator->ResetTrigger("Hit");
  _animator->SetBool("Alive", false);
  Cry("death");
}

void AnimatorManager::Climb(bool state, float direction) {
  _animator->SetBool("ClimbingOnLadder", state);
  _animator->SetFloat("ClimbingDirection", direction);
}

bool AnimatorManager::IsBusy() const { return GetState().Tag == "Busy"; }

}  // namespace game::enemies
