// What happens when a shark bites, and when it is hit.
#pragma once

#include "game/core/AudioPlayer.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyBrain.hpp"

namespace game::enemies {

/// Calls `Bite` at the pace of the enemy's attacks while the executor is switched on.
class SharkBiteExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;

 protected:
  virtual void Bite(const EnemyModel& model) = 0;

  DamageRecipientsLocatorManager* _recipients = nullptr;

 private:
  void OnFrame() override;
  void AfterPauseAddTime(double seconds) override { _nextBite += seconds; }

  EnemyModel _model;
  bool _isEnable = false;
  double _nextBite = 0;  // in game time
};

class BrutalSharkAnimationAttack : public SharkBiteExecutor {
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::AnimationAttack; }
  void Bite(const EnemyModel& model) override;
};

/// Hurts the player with each bite, whatever the shark is after.
class EnemyAttackDamageExecutor : public SharkBiteExecutor {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients, core::AudioPlayer& audioPlayer);

 private:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::AttackDamage; }
  void Bite(const EnemyModel& model) override;

  core::AudioPlayer* _audioPlayer = nullptr;
};

/// Makes the shark circle a little farther away after each hit.
class BrutalSharkGetHitExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(core::AudioPlayer& audioPlayer) { _audioPlayer = &audioPlayer; }

  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::GetHit; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;

 private:
  float _retreat = 1;  // metres for each hit
  FIELDS(BrutalSharkGetHitExecutor, _retreat)

  core::AudioPlayer* _audioPlayer = nullptr;
};

}  // namespace game::enemies
