#include "game/enemies/EnemyModels.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::enemies {

EnemyModel* EnemyModels::Get(const EnemyIndex& index) {
  const auto found = std::ranges::find(_enemies, index, &EnemyModel::Index);
  if (found != _enemies.end()) return &*found;
  engine::LogError("[EnemyModels] can't find EnemyModel with Index = " + index.Index());
  return nullptr;
}

int EnemyModels::GetMaxBotLevel() const {
  int most = 1;
  for (const EnemyModel& model : _enemies)
    if (model.Index.Uid == "Bot") most = std::max(most, model.Index.Level);
  return most;
}

const EnemyManagerData* Managers::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_enemiesManagersData, uid, &EnemyManagerData::Uid);
  if (found != _enemiesManagersData.end()) return &*found;
  engine::LogError("[Managers] can't find manager for enemy with uid = " + uid);
  return nullptr;
}

}  // namespace game::enemies
