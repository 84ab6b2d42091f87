#include "game/enemies/EnemyModels.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"

namespace game::enemies {

void ExpectEnemy(engine::JsonReader& reader, const std::string& uid) {
  if (!engine::Asset<Managers>("Managers").Contains(uid)) reader.Complain("an enemy that there is");
}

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

bool Managers::Contains(const std::string& uid) const {
  return std::ranges::count(_enemiesManagersData, uid, &EnemyManagerData::Uid) > 0;
}

const EnemyManagerData* Managers::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_enemiesManagersData, uid, &EnemyManagerData::Uid);
  if (found != _enemiesManagersData.end()) return &*found;
  engine::LogError("[Managers] can't find manager for enemy with uid = " + uid);
  return nullptr;
}

}  // namespace game::enemies
