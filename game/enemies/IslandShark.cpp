#include "game/enemies/IslandShark.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/world/Waypoints.hpp"

namespace game::enemies {

COMPONENT(IslandSharkPlace)
COMPONENT(PlaceInitForIslandShark)

void PlaceInitForIslandShark::Execute(IEnemyManager& enemy, bool) {
  auto* const place = engine::World::Find<IslandSharkPlace>();
  if (!place) return Owner().SetPosition(Owner().Find<world::Waypoints>()->GetPoint(0));
  _enemyFabric->SetSharkNewPlace(enemy.GetModel().Index.Uid, place->Owner().Position(), place->Radius);
  place->Wake();
}

}  // namespace game::enemies
