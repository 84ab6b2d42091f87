// Makes the manager for each type.
#include "game/enemies/BrutalSharkManager.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/Zombies.hpp"

namespace game::enemies {

engine::Owned<IEnemyManager> EnemyFabric::MakeManager(TypeManager type) {
  switch (type) {
    case TypeManager::Crab:
      return _di.New<CrabManager>();
    case TypeManager::Spider:
      return _di.New<EnemyManager>();
    case TypeManager::Shark:
    case TypeManager::IslandShark:
      return _di.New<BrutalSharkManager>();
    case TypeManager::ZombieSoldier:
    case TypeManager::ZombieWalking:
      return _di.New<ZombieManager>();
    case TypeManager::ZombieTutorial:
    case TypeManager::ZombieSwimmer:
    case TypeManager::ZombieSwimmerOnDove:
    case TypeManager::ZombieCommando:
    case TypeManager::ZombieCommandoOnDove:
      return _di.New<BoarderManager>();
  }
  return nullptr;
}

}  // namespace game::enemies
