// Which class is the mind of which kind of enemy.
#include "engine/base/Log.hpp"
#include "game/enemies/BrutalSharkManager.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/EnemyManager.hpp"

namespace game::enemies {

engine::Owned<IEnemyManager> EnemyFabric::MakeManager(TypeManager type) {
  switch (type) {
    case TypeManager::Crab:
      return _di.New<CrabManager>();
    case TypeManager::Spider:
      return _di.New<EnemyManager>();
    case TypeManager::Shark:
      return _di.New<BrutalSharkManager>();
    default:
      engine::NotBuilt("enemies of the kind " + std::string(engine::NameOf(type)));
      return nullptr;
  }
}

}  // namespace game::enemies
