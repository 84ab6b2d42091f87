#include "game/player/PlayerDrop.hpp"

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {
namespace {

constexpr float kDeep = 10;  // metres down to the ground, at most

}  // namespace

COMPONENT(PlayerDropPrefab)

std::optional<glm::vec3> PlayerDropPrefab::GroundBelow(const glm::vec3& place) {
  const auto ground = engine::physics::Cast({place, {0, -1, 0}}, kDeep, {"Island", "Foundation", "Default"});
  return ground ? std::optional(ground->point) : std::nullopt;
}

void PlayerDropPrefab::PutDown() {
  const glm::vec3 place = Owner().Position();
  const auto ground = GroundBelow(place);
  _floating->SetEnabled(!ground);
  Owner().SetPosition(ground.value_or(glm::vec3(place.x, SeaLevel(), place.z)));
  Owner().SetAngles({0, static_cast<float>(engine::Chance().Int(0, 359)), 0});
}

void PlayerDropPrefab::SetRandomPose(bool inBunker) {
  if (!inBunker) PutDown();
  const int chosen = engine::Chance().Int(0, static_cast<int>(_poses.size()));
  for (int pose = 0; pose < static_cast<int>(_poses.size()); ++pose) _poses[pose]->SetActive(pose == chosen);
}

}  // namespace game::player
