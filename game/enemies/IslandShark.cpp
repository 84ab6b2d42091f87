#include "game/enemies/IslandShark.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/world/Waypoints.hpp"

namespace game::enemies {

COMPONENT(IslandSharkPlace)
COMPONENT(PlaceInitForIslandShark)

void PlaceInitForIslandShark::Execute(IEnemyManager& enemy, bool) {
  if (const auto* const place = engine::World::Find<IslandSharkPlace>())
    _enemyFabric->SetSharkNewPlace(enemy.GetModel().Index.Uid, place->Owner().Position(), place->Radius);
  else
    Owner().SetPosition(Owner().Find<world::Waypoints>()->GetPoint(0));
}

}  // namespace game::enemies
