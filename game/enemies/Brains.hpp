// The AI of beasts and strangers. A brain hears what some components of its body notice, and tells the others
// what to do about it.
#pragma once

#include "game/enemies/AnimatorManager.hpp"
#include "game/enemies/EnemyInterfaces.hpp"

namespace game::enemies {

class Brain : public engine::Alive, public IMoveController, public INavigatorController, public IAlive {
 public:
  /// Throws an AbsentError when the body lacks a component that the brain needs.
  Brain(engine::Object& body, const EnemyModel& model);

  virtual void SetPause(bool pause);
  /// True when this damage has killed the enemy.
  virtual bool Damage(float damage);
  bool IsAggressiveNow() const override = 0;
  virtual void OnConstructionDestroy() {}

  bool IsAlive() const override { return _isAlive; }
  void SetPoint(const glm::vec3& point) override { _mover->SetPoint(point); }
  void SetInMove(bool inMove) override { _animator.SetMove(inMove); }
  void SetSpeed(float speed) override { _animator.SetSpeed(speed); }
  void Climb(bool state, float direction) override { _animator.Climb(state, direction); }
  void CheckMoveActivity() override { _mover->SetPause(_isPause || _animator.IsBusy() || IsHolding()); }
  float SpeedFactor() const override { return 1; }

 protected:
  /// Whether the enemy stands still to attack from afar.
  virtual bool IsHolding() const { return false; }
  virtual void EndAi();  // ends the AI, when the enemy dies or flees

  engine::Ref<engine::Object> _body;
  AnimatorManager _animator;
  engine::Ref<IMortal> _mortal;
  engine::Ref<IMover> _mover;
  engine::Ref<IAttacker> _attacker;

 private:
  bool _isAlive = true, _isPause = false;
};

/// Spiders and animals. They wander until they see the player, and then go for him at twice their pace.
class SpiderBrain : public Brain, public ILocatorController {
 public:
  SpiderBrain(engine::Object& body, const EnemyModel& model);

  void SetPause(bool pause) override;
  bool Damage(float damage) override;
  bool IsAggressiveNow() const override { return _locate; }
  void SetPoint(const glm::vec3& point) override;
  float SpeedFactor() const override { return _locate ? 2 : 1; }

  void SetLocate(bool locate) override;
  bool Locate() const override { return _locate; }
  void SetLocateTarget(const glm::vec3& point) override;

 protected:
  void EndAi() override;

  std::vector<engine::Ref<ILocator>> _locators;

 private:
  bool _locate = false;
  bool _hasEnded = false;  // the enemy is dead or flees, and sees nobody any more
};

/// A spitting spider, which stands still while the player is near enough to be spat at.
class SpittingSpiderBrain : public SpiderBrain {
 public:
  SpittingSpiderBrain(engine::Object& body, const EnemyModel& model);

  bool IsAggressiveNow() const override { return false; }
  void SetLocateTarget(const glm::vec3& point) override;

 private:
  bool IsHolding() const override { return Locate() && _isInRange; }

  const float _range;
  bool _isInRange = false;
};

/// Strangers. Active ones hunt. Passive ones only defend their dove, and flee when they are badly hurt.
class BotBrain : public SpiderBrain {
 public:
  BotBrain(engine::Object& body, const EnemyModel& model);

  bool Damage(float damage) override;
  /// Called when a piece of the dove has been destroyed. From then on the stranger hunts.
  void OnConstructionDestroy() override { SetBotAsActive(true); }
  float SpeedFactor() const override { return _isActive ? 1 : 0.75f; }

 private:
  void SetBotAsActive(bool active);

  engine::Ref<ICoward> _coward;  // null for strangers who never flee
  const bool _isActive;
};

/// A crab wanders until it is hit. From then on it hunts the player.
class CrabBrain : public Brain {
 public:
  CrabBrain(engine::Object& body, const EnemyModel& model);

  bool Damage(float damage) override;
  bool IsAggressiveNow() const override { return _isHunting; }

 private:
  void EndAi() override;

  engine::Ref<class WalkerRandom> _walker;
  engine::Ref<class Persecutor> _persecutor;
  bool _isHunting = false;
};

}  // namespace game::enemies
