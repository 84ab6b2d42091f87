// The health bars of enemies on the play screen.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/enemies/IEnemyManager.hpp"
#include "game/player/HealthBarManager.hpp"

namespace game::enemies {

class BrutalEnemyHealthBars {
 public:
  /// Makes the enemy's bar, in place of an older one. A stranger's bar shows his name and level.
  void Create(const IEnemyManager& enemy);
  void Destroy(const IEnemyManager& enemy);
  void Show(const IEnemyManager& enemy, bool isShow);

 private:
  player::HealthBarManager& _healthBarManager = engine::Bound();
};

}  // namespace game::enemies
