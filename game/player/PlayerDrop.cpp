#include "game/player/PlayerDrop.hpp"

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {
namespace {

constexpr float kDeep = 10;  // metres down to the ground, at most

}  // namespace

COMPONENT(PlayerDropPrefab)

void PlayerDropPrefab::Inject(hud::ListenMarker* listen, hud::UnlistenMarker* unlisten) {
  _listenMarker = listen;
  _unlistenMarker = unlisten;
}

void PlayerDropPrefab::OnStarted() {
  constexpr float kFlag = 1.6f, kNear = 8;  // metres: above the bundle, and where one sees it oneself
  if (!_listenMarker) return;
  _marker = std::make_shared<hud::Marker>(hud::Marker{.Uid = DropContainer().Uid,
                                                      .Icon = "hand_icon",
                                                      .Position = Owner().Position() + glm::vec3(0, kFlag, 0),
                                                      .DrawDistance = kNear,
                                                      .Scale = 0.75f});
  _listenMarker->Fire(_marker);
}

void PlayerDropPrefab::OnDestroyed() {
  if (_marker && _unlistenMarker) _unlistenMarker->Fire(_marker);
}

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
