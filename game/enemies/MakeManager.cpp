// Which class is the mind of which kind of enemy.
#include "engine/base/Log.hpp"
#include "game/enemies/EnemyFabric.hpp"

namespace game::enemies {

engine::Owned<IEnemyManager> EnemyFabric::MakeManager(TypeManager type) {
  switch (type) {
    default:
      engine::NotBuilt("enemies of the kind " + std::string(engine::NameOf(type)));
      return nullptr;
  }
}

}  // namespace game::enemies
