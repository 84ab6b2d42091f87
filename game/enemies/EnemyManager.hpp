// The managers of beasts, strangers and the drowned. Each controls one enemy, from its creation until its
// body is removed.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/Builder.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/Brains.hpp"
#include "game/enemies/BrutalEnemyHealthBars.hpp"

namespace game::enemies {

class EnemyManager : public IEnemyManager {
 public:
  EnemyManager();

  std::string GetUid() const override { return _model.Uid() + std::to_string(_id); }
  std::string GetTruncateUid() const override { return _model.Uid(); }
  const EnemyModel& GetModel() const override { return _model; }
  engine::Object* GetObject() const override { return _obj; }
  void Pause() override { _brain->SetPause(true); }
  void Resume() override { _brain->SetPause(false); }
  void Initialiaze(engine::Object& body, const EnemyModel& model) override;
  void StartEnemy() override;
  void DoDamage(float damage) override;
  bool IsAlive() const override { return _brain->IsAlive(); }
  bool IsAggressiveNow() const override { return _brain->IsAggressiveNow(); }
  void Destroy() override;
  const Brain& GetController() const { return *_brain; }

 protected:
  virtual engine::Owned<Brain> MakeBrain();
  virtual void TellStart() { _enemyCreate.Fire(*this); }
  virtual void CountKill() { _statisticsAdd.Fire("kill." + _model.Index.Uid, 1); }

  EnemyModel _model;  // this enemy's own copy
  engine::Ref<engine::Object> _obj;
  analytics::AnalyticsManager& _analytics = engine::Bound();

 private:
  void OnConstructionDestroy(construction::ConstructionInstance&) { _brain->OnConstructionDestroy(); }
  void MakeDropContainer();

  core::AddExpirience& _addExpirience = engine::Bound();
  core::EnemyCreate& _enemyCreate = engine::Bound();
  core::EnemyDestroy& _enemyDestroy = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  BrutalEnemyHealthBars& _healthBars = engine::Bound();
  engine::Ref<IEnemyMarker> _enemyMarker;  // null for enemies without a mark
  engine::Owned<Brain> _brain;
  int _id = 0;  // of the body
};

/// Crabs are common, so they don't fire `EnemyCreate`, and killed crabs have no statistic of their own.
class CrabManager : public EnemyManager {
  engine::Owned<Brain> MakeBrain() override { return engine::Owned<Brain>(new CrabBrain(*_obj, _model)); }
  void TellStart() override {}
  void CountKill() override {}
};

}  // namespace game::enemies
