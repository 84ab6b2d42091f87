#include "game/player/PlayerDrop.hpp"

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/DamageView.hpp"

namespace game::player {
namespace {

constexpr float kDeep = 60;  // metres down to the ground, at most
constexpr float kKnee = 0.4f;

/// `place`, raised to the top of what stands there now and would hide the bundle.
glm::vec3 Above(glm::vec3 place) {
  static const engine::LayerMask kSolid{"Default", "Station", "DropContainer"};
  constexpr float kMiddle = 0.25f, kTiny = 0.05f, kHigh = 2;
  const glm::vec3 middle = place + glm::vec3(0, kMiddle, 0);
  const float highest = place.y + kHigh;
  for (const engine::Collider* const thing :
       engine::physics::OverlapSphere(middle, kTiny, kSolid, engine::physics::Triggers::Ignore)) {
    const float top = thing->Bounds().Max().y;
    if (top < highest && !thing->Owner().FindAbove<DamageView>()) place.y = std::max(place.y, top);
  }
  return place;
}

std::optional<glm::vec3> GroundAt(const glm::vec3& place) {
  constexpr float kFloor = 1;  // metres above the water: the lowest floor is lower
  const auto ground = PlayerDropPrefab::GroundBelow(Above(place));
  return ground ? ground : PlayerDropPrefab::GroundBelow({place.x, SeaLevel() + kFloor, place.z});
}

/// `place`, moved away from all sides that are higher or lower, so that the bundle hangs over no edge, nor
/// floats against one.
glm::vec3 OffEdges(glm::vec3 place) {
  constexpr int kSides = 8, kSteps = 20;
  constexpr float kWide = 0.6f, kSame = 0.2f, kStep = 0.05f;  // metres
  const auto height = [](const glm::vec3& at) { return GroundAt(at).value_or(glm::vec3(SeaLevel())).y; };
  const float first = height(place);
  for (int step = 0; step < kSteps; ++step) {
    const float middle = height(place);
    glm::vec3 away(0);
    for (int side = 0; side < kSides; ++side) {
      const glm::vec3 way = engine::FromAngles({0, 360.f / kSides * side, 0}) * glm::vec3(0, 0, 1);
      if (std::abs(height(place + way * kWide) - middle) > kSame) away -= way;
    }
    if (height(place + away * kStep) > std::min(first, middle) + kSame) break;  // onto furniture, or uphill
    place += away * kStep;
  }
  return place;
}

}  // namespace

COMPONENT(PlayerDropPrefab)

void PlayerDropPrefab::Inject(hud::ListenMarker* listen, hud::UnlistenMarker* unlisten,
                              construction::BuildNow* built) {
  _listenMarker = listen;
  _unlistenMarker = unlisten;
  if (!built) return;
  built->Leave(this, &PlayerDropPrefab::OnBuilt);
  built->Listen(this, &PlayerDropPrefab::OnBuilt);
}

/// Puts the bundle onto what was built over it. Nobody could reach it under a floor, or in a furnace.
void PlayerDropPrefab::OnBuilt(engine::Object&, const construction::NewBuildValue&) {
  _floating->IsEnabled() ? PutDown() : Settle();
}

std::shared_ptr<hud::Marker> PlayerDropPrefab::MarkAt(const glm::vec3& ground, const std::string& uid) {
  constexpr float kFlag = 1.6f, kNear = 8;  // metres: the mark's height, and how near it still shows
  return std::make_shared<hud::Marker>(hud::Marker{.Uid = uid,
                                                   .Icon = "hand_icon",
                                                   .Position = ground + glm::vec3(0, kFlag, 0),
                                                   .DrawDistance = kNear,
                                                   .Scale = 0.75f});
}

void PlayerDropPrefab::OnStarted() {
  if (!_listenMarker || !_flag->IsActive()) return;
  _marker = MarkAt(Owner().Position(), DropContainer().Uid);
  _listenMarker->Fire(_marker);
}

void PlayerDropPrefab::OnDestroyed() {
  if (_marker && _unlistenMarker) _unlistenMarker->Fire(_marker);
}

std::optional<glm::vec3> PlayerDropPrefab::GroundBelow(const glm::vec3& place) {
  static const engine::LayerMask kFirm{
      "Default",   "Island",      "Foundation",          "Wall",         "Station", "Figure", "HighStructure",
      "Barricade", "ResOnIsland", "ResOnIslandExisting", "DropContainer"};
  const engine::physics::Ray down{place + glm::vec3(0, kKnee, 0), {0, -1, 0}};
  for (const auto& hit : engine::physics::RaycastAll(down, kDeep, kFirm, engine::physics::Triggers::Ignore))
    if (!hit.HitObject().FindAbove<DamageView>())  // an enemy's body is no ground
      return hit.point.y < SeaLevel() ? std::nullopt : std::optional(hit.point);
  return std::nullopt;
}

void PlayerDropPrefab::PutDown() {
  const glm::vec3 place = OffEdges(Owner().Position());
  const auto ground = GroundAt(place);
  _floating->SetEnabled(!ground);
  _floating->Owner().SetLocalPosition({0, 0, 0});
  _floating->Owner().SetLocalAngles({0, 0, 0});
  Owner().SetPosition(ground.value_or(glm::vec3(place.x, SeaLevel(), place.z)));
  Owner().SetAngles({0, static_cast<float>(engine::Chance().Int(0, 359)), 0});
}

void PlayerDropPrefab::Settle() {
  constexpr float kGap = 0.1f;
  const glm::vec3 place = Owner().Position();
  if (_floating->IsEnabled()) return;
  const glm::vec3 ground = GroundBelow(Above(place)).value_or(glm::vec3(-kDeep));
  if (std::abs(ground.y - place.y) > kGap) PutDown();
}

void PlayerDropPrefab::SetRandomPose(bool inBunker) {
  if (!inBunker) PutDown();
  const int chosen = engine::Chance().Int(0, static_cast<int>(_poses.size()));
  for (int pose = 0; pose < static_cast<int>(_poses.size()); ++pose) _poses[pose]->SetActive(pose == chosen);
}

}  // namespace game::player
