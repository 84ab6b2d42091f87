// How enemies strike: an attacker waits for somebody within its reach, winds up and strikes. A target that
// has left its reach by then isn't hurt.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"

namespace game::enemies {

class AttackerBase : public engine::Component, public IAttacker {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }

  void Initialize(IAlive& alive, IAttackAnimation& animation, const EnemyModel& model,
                  float reaction) override;
  void SetPause(bool pause) override { _isPause = pause; }
  void SetEnable(bool enable) override { SetEnabled(enable); }
  void CoolDownRefresh() override;
  bool IsCooling() const override { return _coolDown > 0; }

 protected:
  virtual void DoAttack(AbstractDamageRecipient& target) = 0;
  virtual float RangeOf(const EnemyModel& model) const = 0;
  int RollDamage() const;

  EnemyModel _model;

 private:
  void OnEnabled() override;
  void OnDisabled() override { _checking.Stop(); }
  void Check();
  AbstractDamageRecipient* FindTarget() const;
  bool IsFree(const AbstractDamageRecipient& target) const;
  void Begin(const AbstractDamageRecipient& target);
  void Strike();

  engine::ClipRef _sound;     // of the blow itself
  float _timeCheck = 0.05f;   // seconds between two checks for a target
  float _attackDelay = 0.3f;  // seconds from the first movement to the blow
  FIELDS(AttackerBase, _sound, _timeCheck, _attackDelay)

  DamageRecipientsLocatorManager* _recipients = nullptr;
  engine::Ref<IAlive> _alive;
  engine::Ref<IAttackAnimation> _animation;
  engine::RunningTween _checking;
  float _reaction = 0;  // seconds from being enabled to the first check
  float _coolDown = 0;  // checks left until the next attack
  double _coolDownTime = 0;
  bool _isPause = false, _inAttack = false;
};

class MeleeAttacker : public AttackerBase {
  void DoAttack(AbstractDamageRecipient& target) override;
  float RangeOf(const EnemyModel& model) const override { return model.AttackRange; }
};

/// Shoots at where its target stands. The bullet takes a moment to get there, so the target can step aside.
class RangeAttacker : public AttackerBase {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients, engine::Container& container);
  void SetPause(bool pause) override;

 private:
  void DoAttack(AbstractDamageRecipient& target) override;
  float RangeOf(const EnemyModel& model) const override { return model.RangeSpitting; }

  float _bulletDistance = 15;
  engine::TemplateRef _bulletPrefab;
  engine::Ref<engine::Object> _firePoint;
  FIELDS_AFTER(AttackerBase, RangeAttacker, _bulletDistance, _bulletPrefab, _firePoint)

  engine::Container* _diContainer = nullptr;
  std::vector<engine::Ref<class Bullet>> _bullets;
};

}  // namespace game::enemies
