// Whether an enemy is so near that the hands can do nothing but defend the player, or at least hunts them.
#pragma once

#include "game/enemies/EnemyFabric.hpp"
#include "game/player/Movement.hpp"

namespace game::enemies {

class CheckAggressiveEnemyNear {
 public:
  bool IsAggressiveEnemyNear() const { return IsHunted(4); }
  /// Whether an enemy no farther away than `distance` is aggressive now.
  bool IsHunted(float distance) const;

 private:
  const EnemyFabric& _enemyFabric = engine::Bound();
  engine::Ref<player::Movement> _movement = engine::Bound<player::Movement*>();
};

}  // namespace game::enemies
