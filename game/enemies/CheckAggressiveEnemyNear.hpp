// Tells whether an aggressive enemy is near the player.
#pragma once

#include "game/enemies/EnemyFabric.hpp"
#include "game/player/Movement.hpp"

namespace game::enemies {

class CheckAggressiveEnemyNear {
 public:
  bool IsAggressiveEnemyNear() const { return IsHunted(4); }
  /// Whether an enemy within `distance` metres of the player is aggressive now.
  bool IsHunted(float distance) const;

 private:
  const EnemyFabric& _enemyFabric = engine::Bound();
  engine::Ref<player::Movement> _movement = engine::Bound<player::Movement*>();
};

}  // namespace game::enemies
