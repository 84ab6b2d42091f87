// Plays the movements and the cries of an enemy's body for its AI.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/enemies/EnemyInterfaces.hpp"
#include "game/enemies/Voice.hpp"

namespace game::enemies {

class AnimatorManager : public engine::Alive, public IMortalAnimation, public IAttackAnimation {
 public:
  /// Throws an AbsentError when the body has no animator.
  explicit AnimatorManager(const engine::Object& body);

  void SetPause(bool pause) {
    _animator->SetSpeed(pause ? 0.f : 1.f);
    if (_voice) _voice->SetPause(pause);
  }
  void SetMove(bool move);
  bool Move() const { return _animator->GetBool("Move"); }
  void SetSpeed(float speed) { _animator->SetFloat("Walking", speed); }
  float GetSpeed() const { return _animator->GetFloat("Walking"); }
  engine::Animator::StateInfo GetState() const { return _animator->State(); }
  /// Called with true when the enemy begins to hunt, and with false when it stops.
  void SetAlarm(bool alarm);
  void Attack() override;
  void GetHit() override { Suffer("GetHit"); }
  void Flinch() override { Suffer("Flinch"); }
  void Die() override;
  void Fear() override { _animator->SetBool("JumpToSwimming", true); }
  void Climb(bool state, float direction);
  /// True during movements in which the enemy can't walk, such as a blow.
  bool IsBusy() const;

 private:
  void Suffer(const char* movement);
  void Cry(const char* what) const {
    if (_voice) _voice->Cry(what);
  }

  engine::Ref<engine::Animator> _animator;
  engine::Ref<Voice> _voice;
  bool _alarm = false;
  double _noticed = -100;  // game time of the last alarm
};

}  // namespace game::enemies
