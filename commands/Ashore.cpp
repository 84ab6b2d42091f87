// Lets scripts make things happen on an island, put the player before something, and list the boxes.
#include "commands/GetService.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Caster.hpp"
#include "game/map/PlaceStarter.hpp"

namespace ashore_scripts {

using namespace game;

const engine::script::Command kHappen("happen STATISTIC", [](std::string key) {
  GetService<core::StatisticsAdd>().Fire(key, 1);
});

const engine::script::Command kPeace("peace", [] { GetService<enemies::EnemyFabric>().DestroyAllEnemies(); });

/// The player stands so many metres from a thing, on the side of the given angle, and looks at it.
const engine::script::Command kNear("near NAME [METRES] [ANGLE]", [](std::string name,
                                                                     std::optional<float> metres,
                                                                     std::optional<float> angle) {
  const engine::Object* const thing = engine::script::Find(name);
  if (!thing) throw engine::script::Failure("a thing", name);
  const glm::vec3 way = engine::FromAngles({0, angle.value_or(180), 0}) * glm::vec3(0, 0, 1);
  glm::vec3 place = thing->Position() + way * metres.value_or(2);
  const auto ground =
      engine::physics::Raycast({place + glm::vec3(0, 3, 0), {0, -1, 0}}, 60, {"Island", "Default"});
  if (ground) place = ground->point;
  GetService<player::MovementController>().SetPositionAndLookAt(
      place + glm::vec3(0, 1, 0), thing->Position() + glm::vec3(0, 0.6f, 0), 0.1f);
});

/// Tells where the player is, and what each box there holds.
const engine::script::Report kAshore("ashore", [] {
  const core::MapPoint place = GetService<map::PlayerPositionManager>().PlayerPosition().Kelvar.Point;
  std::string text = engine::Format("{0} {1}\n", std::string(engine::NameOf(place.Type)), place.Id);
  for (const auto& [id, lootable] : GetService<world::DropContainerManager>().All()) {
    text += lootable.Box->Uid + (lootable.Box->ItemsToDrop->IsEmpty() ? ": empty" : ":");
    for (const items::ItemForAdd& item : lootable.Box->GetItemsFromStorage().Items)
      text += engine::Format(" {0} {1}", item.Quantity, item.Uid);
    text += "\n";
  }
  return text;
});

}  // namespace ashore_scripts
