// Lets scripts send the drowned to the dove, alone, in a vehicle or as a raid.
#include "engine/app/Script.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/NightRaids.hpp"

namespace zombies_scripts {

using namespace game::enemies;

const engine::script::Command kBoarder("boarder KIND X Z", [](std::string kind, float x, float z) {
  auto& enemies = engine::Scenes::Services().Get<EnemyFabric>();
  if (!enemies.Create({kind, 1}, {x, -1.6f, z})) throw engine::script::Failure("an enemy", kind);
});
const engine::script::Command kVehicle("vehicle NAME", [](std::string name) {
  if (!engine::Scenes::Services().Get<VehiclesSpawingManager>().CreateDove(name))
    throw engine::script::Failure("a vehicle", name);
});

const engine::script::Command kRaid("raid NUMBER", [](int number) {
  engine::Scenes::Services().Get<NightRaids>().Begin(
      engine::Asset<NightRaidsSettings>("NightRaids").Raids.at(number));
});

}  // namespace zombies_scripts
