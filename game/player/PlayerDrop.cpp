#include "game/player/PlayerDrop.hpp"

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {
namespace {

constexpr float kDeep = 10;  // metres down to the ground, at most

}  // namespace

COMPONENT(PlayerDropPrefab)

void PlayerDropPrefab::PutDown() {
  const engine::physics::Ray down{Owner().Position(), {0, -1, 0}};
  const auto ground = engine::physics::Cast(down, kDeep, {"Island", "Foundation", "Default"});
  _floating->SetEnabled(!ground);
  if (ground)
    Owner().SetPosition(ground->point);
  else
    Owner().SetPosition({down.from.x, SeaLevel(), down.from.z});
  Owner().SetAngles({0, static_cast<float>(engine::Chance().Int(0, 359)), 0});
}

void PlayerDropPrefab::SetRandomPose(bool inBunker) {
  if (!inBunker) PutDown();
  const int chosen = engine::Chance().Int(0, static_cast<int>(_poses.size()));
  for (int pose = 0; pose < static_cast<int>(_poses.size()); ++pose) _poses[pose]->SetActive(pose == chosen);
}

}  // namespace game::player
