#include "game/enemies/CheckAggressiveEnemyNear.hpp"

#include <algorithm>

namespace game::enemies {

bool CheckAggressiveEnemyNear::IsAggressiveEnemyNear() const {
  const auto isNear = [this](const IEnemyManager* enemy) {
    return enemy->IsAlive() && enemy->IsAggressiveNow() && enemy->GetObject() &&
           glm::distance(enemy->GetObject()->Position(), _movement->Position()) <= DISTANCE_FOR_AGGRESSIVE;
  };
  return _movement && !_movement->IsAfloat() && std::ranges::any_of(_enemyFabric.GetManagers(), isNear);
}

}  // namespace game::enemies
