// Whether an enemy is so near that the hands can do nothing but defend the player.
#pragma once

#include "game/enemies/EnemyFabric.hpp"
#include "game/player/Movement.hpp"

namespace game::enemies {

class CheckAggressiveEnemyNear {
 public:
  bool IsAggressiveEnemyNear() const;

 private:
  static constexpr float DISTANCE_FOR_AGGRESSIVE = 4;

  const EnemyFabric& _enemyFabric = engine::Bound();
  engine::Ref<player::Movement> _movement = engine::Bound<player::Movement*>();
};

}  // namespace game::enemies
