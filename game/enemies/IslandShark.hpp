// The shark of a lake. Its water ends at the shore, and nobody swims there unseen.
#pragma once

#include "game/enemies/EnemyBrain.hpp"

namespace game::enemies {

class EnemyFabric;

/// Marks the middle of the lake.
class IslandSharkPlace : public engine::Component {
 public:
  /// Hides what was seen of the shark so far: now it is really there.
  void Wake() {
    if (_rumour) _rumour->SetActive(false);
  }

  float Radius = 10;  // of the ring on which it swims

 private:
  engine::Ref<engine::Object> _rumour;  // what one sees of it until then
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
