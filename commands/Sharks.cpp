// Lets scripts make sharks hungry, put the player into the water, and watch what the sharks do.
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/player/Movement.hpp"

namespace sharks_scripts {

using namespace game;

/// Sets how many seconds sharks leave the dove alone, and how long they gnaw. A shark that is there already
/// keeps to the old pause before its next attack.
const engine::script::Command kHungry("hungry SECONDS GNAWS", [](int seconds, int gnaws) {
  auto& settings = engine::Asset<core::ExtraSettings>("ExtraSettings");
  settings.MinDelayNextSharkAttack = settings.MaxDelayNextSharkAttack = seconds;
  settings.SharkAttackDoveTime = gnaws;
});
const engine::script::Command kSwim("swim X Z", [](float x, float z) {
  engine::Scenes::Services().Get<player::Movement>().SetPosition({x, -0.6f, z});
});
/// Puts the player into the lake of the island or onto its shore, so many metres from the lake's middle.
const engine::script::Command kLake("lake X Z", [](float x, float z) {
  const auto* const place = engine::World::Find<enemies::IslandSharkPlace>();
  if (!place) throw engine::script::Failure("a lake", "none");
  glm::vec3 there = place->Owner().Position() + glm::vec3(x, 0, z);
  const auto ground = engine::physics::Raycast({there + glm::vec3(0, 30, 0), {0, -1, 0}}, 60, {"Island"});
  there.y = std::max(-0.6f, ground ? ground->point.y + 0.82f : 0);
  engine::Scenes::Services().Get<player::Movement>().SetPosition(there);
});

enemies::IEnemyManager& Shark() {
  auto* const shark = engine::Scenes::Services().Get<enemies::EnemyFabric>().GetEnemy("Shark");
  if (!shark || !shark->GetObject()) throw engine::script::Failure("a shark", "none");
  return *shark;
}

/// Tells what the shark does, and how many pieces the dove has: "Shark.1 hunts 4.2 from the player at 1.5
/// -0.85 7, dove of 12".
std::string TellShark() {
  const enemies::IEnemyManager& shark = Shark();
  auto& services = engine::Scenes::Services();
  const glm::vec3 place = shark.GetObject()->Position();
  const char* const does = !shark.IsAlive() ? "is dead" : shark.IsAggressiveNow() ? "hunts" : "is calm";
  return engine::Format(
      "{0} {1} {2} from the player at {3} {4} {5}, dove of {6}", shark.GetTruncateUid(), does,
      engine::NumberText(glm::distance(place, services.Get<player::Movement>().Position()), 3),
      engine::NumberText(place.x, 3), engine::NumberText(place.y, 3), engine::NumberText(place.z, 3),
      services.Get<construction::NewBuildProxyHelper>().GetAll().size());
}
const engine::script::Report kShark("shark", TellShark);

/// Waits until the report "shark" has this text in it.
engine::Routine Await(std::string text, float seconds) {
  const double end = engine::clock::Game() + seconds;
  while (!engine::Contains(TellShark(), text)) {
    if (engine::clock::Game() > end) throw engine::script::Failure(text, TellShark());
    co_await engine::NextFrame();
  }
}
const engine::script::Command kAwait("shark TEXT SECONDS", Await);

}  // namespace sharks_scripts
