// The AI of sharks, put together of many small parts: triggers watch the world and report what happens, the
// shark's manager decides, and executors do one thing each. Triggers and executors on a shark's own body are
// for that shark alone. Triggers and executors bound in the scene serve all sharks.
#pragma once

#include <functional>
#include <map>
#include <optional>

#include "engine/container/Bound.hpp"
#include "game/enemies/IEnemyManager.hpp"

namespace game::enemies {

enum class TypeEnemyBrainTrigger {
  WayPointReached,
  StartPlayerAttack,
  StopPlayerAttack,
  StartAnimationAttack,
  StopAnimationAttack,
  JumpAttack,
  ObjectsNear,
  StartDoveAttack,
  StopDoveAttack,
  GotIntoPositionForDoveAttack,
  StartGnawDove
};
NAMES(TypeEnemyBrainTrigger, WayPointReached, StartPlayerAttack, StopPlayerAttack, StartAnimationAttack,
      StopAnimationAttack, JumpAttack, ObjectsNear, StartDoveAttack, StopDoveAttack,
      GotIntoPositionForDoveAttack, StartGnawDove)

enum class TypeEnemyBrainExecutors {
  InitStartPlace,
  NextWayPoint,
  MoveToDamageRecipient,
  AnimationAttack,
  Acceleration,
  AttackDamage,
  JumpAttack,
  SwimDown,
  EndAttack,
  Die,
  GetHit,
  AttackMusic,
  GetIntoPositionForDoveAttack,
  GnawDove,
  CameraShake
};
NAMES(TypeEnemyBrainExecutors, InitStartPlace, NextWayPoint, MoveToDamageRecipient, AnimationAttack,
      Acceleration, AttackDamage, JumpAttack, SwimDown, EndAttack, Die, GetHit, AttackMusic,
      GetIntoPositionForDoveAttack, GnawDove, CameraShake)

struct IEnemyBrainTrigger {
  using OnTrigger = std::function<void(IEnemyManager&, TypeEnemyBrainTrigger)>;

  virtual ~IEnemyBrainTrigger() = default;
  virtual TypeEnemyBrainTrigger Type() const = 0;
  virtual void Listen(IEnemyManager& enemy, OnTrigger onTrigger) = 0;
  virtual void Pause(bool isPause) = 0;
};

struct IEnemyBrainExecutor {
  virtual ~IEnemyBrainExecutor() = default;
  virtual TypeEnemyBrainExecutors Type() const = 0;
  /// Switches the executor on or off. Some executors act once at every call instead.
  virtual void Execute(IEnemyManager& enemy, bool isEnable) = 0;
  /// `deltaTimeAfterPause`: the seconds that the pause took when a pause ends, 0 when it begins.
  virtual void Pause(bool isPause, double deltaTimeAfterPause) = 0;
};

/// An executor that all enemies share.
class AbstractEnemyBrainExecutor : public IEnemyBrainExecutor {
 public:
  void Pause(bool isPause, double) override { _isPause = isPause; }

 protected:
  bool _isPause = false;
};

/// An executor on the enemy's own body.
class AbstractMonoEnemyBrainExecutor : public engine::Component, public IEnemyBrainExecutor {
 public:
  void Pause(bool isPause, double deltaTimeAfterPause) override;

 protected:
  /// Derived classes put off their deadlines, which are in `clock::Game`, by the length of the pause, in
  /// seconds.
  virtual void AfterPauseAddTime(double) {}

  bool _isPause = false;
};

class AbstractEnemyBrainTrigger : public engine::Component, public IEnemyBrainTrigger {
 public:
  void Listen(IEnemyManager& enemy, OnTrigger onTrigger) override;
  void Pause(bool isPause) override { _isPause = isPause; }

 protected:
  virtual float PauseUpdateSeconds() const = 0;  // the least time between two looks at the world
  /// Whether it is time to look at the world again.
  bool IsDoUpdate();
  void Tell(TypeEnemyBrainTrigger type) { _onTrigger(*_enemyManager, type); }

  OnTrigger _onTrigger;
  IEnemyManager* _enemyManager = nullptr;

 private:
  double _nextUpdate = 0;
  bool _isPause = false;
};

class EnemyBrainExecutorManager {
 public:
  void Init(IEnemyManager& enemy);
  /// Calls the enemy's first executor of this type. Executors on the enemy's body come before shared
  /// executors.
  void Execute(IEnemyManager& enemy, TypeEnemyBrainExecutors type, bool isEnable);
  void Pause(bool isPause);

 private:
  using Executors = std::vector<engine::Ref<IEnemyBrainExecutor>>;

  engine::All<IEnemyBrainExecutor> _externalExecutors = engine::Bound();
  std::map<std::string, Executors> _executors;  // executors on bodies, by the enemy's `GetUid`
  std::optional<double> _startPauseTime;
};

class EnemyBrainTriggerListener {
 public:
  using Handler = std::function<void(TypeEnemyBrainTrigger)>;

  /// From now on `onTrigger` is called with all that this enemy's triggers report.
  void Listen(IEnemyManager& enemy, Handler onTrigger);
  void Pause(bool isPause);

 private:
  void OnBrainEvent(IEnemyManager& enemy, TypeEnemyBrainTrigger type);

  engine::All<IEnemyBrainTrigger> _externalTriggers = engine::Bound();
  std::map<std::string, Handler> _actions;                 // by the enemy's `GetUid`
  std::vector<engine::Ref<IEnemyBrainTrigger>> _triggers;  // triggers on bodies
};

}  // namespace game::enemies
