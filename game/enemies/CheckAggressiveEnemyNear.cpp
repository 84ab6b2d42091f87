#include "game/enemies/CheckAggressiveEnemyNear.hpp"

#include <algorithm>

namespace game::enemies {

bool CheckAggressiveEnemyNear::IsHunted(float distance) const {
  return _movement && std::ranges::any_of(_enemyFabric.GetManagers(), [=, this](const IEnemyManager* enemy) {
           return enemy->IsAlive() && enemy->IsAggressiveNow() && enemy->GetObject() &&
                  glm::distance(enemy->GetObject()->Position(), _movement->Position()) <= distance;
         });
}

}  // namespace game::enemies
