// A shark, which circles around the dove or in a lake. It hunts the player when he swims, and a shark of the
// sea now and then eats a piece of the dove.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/enemies/BrutalEnemyHealthBars.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyBrain.hpp"

namespace game::enemies {

enum class StatusBrutalShark { Patrol, AttackPlayer, Die, AttackDove };

class BrutalSharkManager : public IEnemyManager {
 public:
  std::string GetUid() const override { return _model.Uid() + std::to_string(_id); }
  std::string GetTruncateUid() const override { return _model.Uid(); }
  const EnemyModel& GetModel() const override { return _model; }
  engine::Object* GetObject() const override { return _obj; }
  void Pause() override { SetPause(true); }
  void Resume() override { SetPause(false); }
  void Initialiaze(engine::Object& body, const EnemyModel& model) override;
  void StartEnemy() override;
  void DoDamage(float damage) override;
  bool IsAlive() const override { return _status != StatusBrutalShark::Die; }
  bool IsAggressiveNow() const override { return _isAggressiveNow; }
  void Destroy() override;

 private:
  using Do = TypeEnemyBrainExecutors;

  void SetPause(bool pause);
  void Execute(Do what, bool isEnable = true) { _brainExecutor.Execute(*this, what, isEnable); }
  void OnBrainEvent(TypeEnemyBrainTrigger type);
  void OnHunt(TypeEnemyBrainTrigger type);
  void OnDoveAttack(TypeEnemyBrainTrigger type);
  void Cry(const std::string& what);
  void SetDangerousToPlayer(int dangerous);

  void StartAnimationAttack();
  void StopAnimationAttack();
  void StopPlayerAttack();
  void StartDoveAttack();
  void GotIntoPositionForDoveAttack();
  void StopDoveAttack();
  void LeaveDove();
  void OnDie();

  EnemyBrainTriggerListener& _triggerListener = engine::Bound();
  EnemyBrainExecutorManager& _brainExecutor = engine::Bound();
  BrutalEnemyHealthBars& _brutalEnemyHealthBars = engine::Bound();
  DamageRecipientsLocatorManager& _recipients = engine::Bound();
  analytics::AnalyticsPoldra& _analyticsPoldra = engine::Bound();
  core::AddExpirience& _addExpirience = engine::Bound();
  core::EnemyDestroy& _enemyDestroy = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::SharkAttacked& _sharkAttacked = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();

  EnemyModel _model;
  engine::Ref<engine::Object> _obj;
  int _id = 0;
  StatusBrutalShark _status = StatusBrutalShark::Patrol;
  float _currentHp = 0, _hpOnStartDoveAttack = 0;
  bool _isPause = false, _isAggressiveNow = false;
};

}  // namespace game::enemies
