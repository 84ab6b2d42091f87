// How a shark swims: towards the target with the highest priority, be it the next point of its way around the
// dove, the player or a piece of the dove.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyBrain.hpp"
#include "game/player/DamageView.hpp"
#include "game/world/Waypoints.hpp"

namespace game::enemies {

class BrutalSharkMoveExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }

  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::MoveToDamageRecipient; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;
  void SetSpeed(float speed);
  /// Sends the shark `metres` deeper than its target for two seconds, and slowly up again.
  void SetAdditionalDown(float metres);

 private:
  void OnCreated() override { _animator = Owner().Find<engine::Animator>(); }
  void OnFrame() override;
  bool IsSwimming() const { return !_animator || _animator->State().Tag == "Swim"; }
  void Swim(float seconds);
  glm::vec3 Afloat(glm::vec3 place) const;
  void TurnAbout(const glm::vec3& way);

  float _rotateSpeedDown = 0.2f;  // a factor on the shark's turns while it dives or has its target ahead
  float _speedFloatUp = 0.2f;     // metres a second
  float _minDeep = 0.6f;          // metres below the surface; the shark swims no higher
  float _shore = 0;               // metres from the shark's circle to the shore; 0 is the open sea
  FIELDS(BrutalSharkMoveExecutor, _rotateSpeedDown, _speedFloatUp, _minDeep, _shore)

  DamageRecipientsLocatorManager* _recipients = nullptr;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Object> _currentTarget;
  bool _isEnable = false;
  float _speed = 0, _additionalDown = 0;
  double _nextLook = 0, _diveEnd = 0, _nextTurn = 0;  // in game time
};

/// Speeds the shark up while this executor is switched on, and slows it down afterwards.
class EnemyAccelerationExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::Acceleration; }
  void Execute(IEnemyManager&, bool isEnable) override { _isEnable = isEnable; }

 private:
  void OnFrame() override;

  float _maxSpeed = 4, _minSpeed = 2, _acceleration = 1;
  FIELDS(EnemyAccelerationExecutor, _maxSpeed, _minSpeed, _acceleration)

  bool _isEnable = false;
  float _speed = 0;
};

class BrutalSharkSwimDownExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::SwimDown; }
  void Execute(IEnemyManager&, bool) override {
    Owner().Find<BrutalSharkMoveExecutor>()->SetAdditionalDown(_down);
  }

 private:
  float _down = 1.8f;
  FIELDS(BrutalSharkSwimDownExecutor, _down)
};

/// Sets the next point of the shark's way. The way around the dove grows with the dove.
class BrutalSharkWayCreator : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(construction::NewBuildProxyHelper& builder) { _builder = &builder; }

  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::NextWayPoint; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;
  const engine::Object& Point() const { return *_point; }

 private:
  engine::Ref<engine::Object> _point;
  FIELDS(BrutalSharkWayCreator, _point)

  construction::NewBuildProxyHelper* _builder = nullptr;
  float _lastRadius = 0;
};

/// After a hunt, sends the shark on to the nearest point of its way.
class BrutalSharkEndAttackExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::EndAttack; }
  void Execute(IEnemyManager&, bool) override {
    Owner().Find<world::Waypoints>()->SelectNearPoint(Owner().Position());
  }
};

/// Lets a new shark come out of the deep, some way off the dove.
class PlaceInitForShark : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::InitStartPlace; }
  void Execute(IEnemyManager&, bool) override {
    Owner().SetPosition(Owner().Find<world::Waypoints>()->GetPoint(0) + glm::vec3(-16, -3, -16));
  }
};

/// Lets the dead body rise, and opens its loot.
class BrutalSharkDieExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::Die; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;

 private:
  void OnFrame() override;

  float _floatUp = 0.4f;  // metres below the surface at which the body floats
  FIELDS(BrutalSharkDieExecutor, _floatUp)

  bool _isEnable = false;
};

}  // namespace game::enemies
