// Puts the shark of a lake into its water.
#pragma once

#include "game/enemies/EnemyBrain.hpp"

namespace game::enemies {

class EnemyFabric;

/// Marks the middle of a lake with a shark.
class IslandSharkPlace : public engine::Component {
 public:
  /// Called when the shark has come. Hides what hinted at the shark before.
  void Wake() {
    if (_rumour) _rumour->SetActive(false);
  }

  float Radius = 10;  // of the circle on which the shark swims

 private:
  engine::Ref<engine::Object> _rumour;  // what hints at the shark before it is there, such as a fin
  FIELDS(IslandSharkPlace, Radius, _rumour)
};

class PlaceInitForIslandShark : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(EnemyFabric& enemyFabric) { _enemyFabric = &enemyFabric; }

  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::InitStartPlace; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;

 private:
  EnemyFabric* _enemyFabric = nullptr;
};

}  // namespace game::enemies
