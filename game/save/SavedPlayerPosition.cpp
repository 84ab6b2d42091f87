#include "game/save/SavedPlayerPosition.hpp"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.hpp"

namespace game::save {
namespace {

using construction::NewBuildFullValue;
using enum construction::NewConstructionTypes;

constexpr glm::vec3 kUp(0, 1, 0), kBody(0.15f, 1.6f, 0.15f), kMiddleOfTheDove(1.5f, 1, 0);
/// Where a new player stands and looks: the whole deck lies ahead, and the sea behind it.
constexpr glm::vec3 kFirstSteps(1.5f, 1, -0.25f), kFirstSight(2.9f, 0.35f, 6);

bool IsFloorBelow(const glm::vec3& point) {
  const auto hits = engine::physics::RaycastAll({point, -kUp}, 5, engine::LayerMask::All());
  const auto isHit = [&](const engine::LayerMask& mask) {
    return std::any_of(hits.begin(), hits.end(),
                       [&](const auto& hit) { return mask.Has(hit.HitObject().Layer()); });
  };
  return isHit({"Foundation"}) && !isHit({"Default", "Wall", "Station"});
}

/// Looks for a floor in growing rings around the middle.
glm::vec3 FindPlaceForPlayer() {
  for (int radius = 1; radius <= 9; ++radius)
    for (int angle = 0; angle < 360; angle += 60) {
      const float turn = glm::radians(static_cast<float>(angle));
      const glm::vec3 point(std::cos(turn) * radius, 3, std::sin(turn) * radius);
      if (IsFloorBelow(point)) return {point.x, 1.5f, point.z};
    }
  return kMiddleOfTheDove;
}

}  // namespace

bool SavedPlayerPosition::IsAboard() const {
  constexpr float kAway = 90;     // metres from the dove; a bunker is 100 above the dove
  constexpr float kDeck = 0.75f;  // metres; the middle of a player on deck is higher
  return _movement && glm::length(_movement->Position()) <= kAway && _movement->Position().y >= kDeck;
}

/// Asks the body instead of the map, which has the player at home before he gets there, and at sea before he
/// has left.
void SavedPlayerPosition::SavePlayerPosition() {
  save::PlayerJson* const player = _players.GetPlayerJson();
  if (player && IsAboard()) player->Position = _movement->Position();
}

void SavedPlayerPosition::SetPlayerOnFreePosition() {
  save::PlayerJson* const player = _players.GetPlayerJson();
  if (player && _movement) {
    glm::vec3 saved = player->Position;
    if (saved.y < 0) saved.y = 1;
    player->Position = FreePosition(saved);
    _movement->SetPosition(player->Position);
    if (player->Position == kFirstSteps) _lookAt.Fire(kFirstSight, 0);
  }
  _changePosition.Fire();
}

/// Whether nothing stands at this position and a floor lies below.
bool SavedPlayerPosition::IsFree(const glm::vec3& position) const {
  return !_dove.IsDataCollide(kBody, position, {Wall, Pillar, Ordinary, BigLadder, InWater}) &&
         _dove.IsDataCollide(kBody, position - kUp, {Floor, FloorHalf});
}

glm::vec3 SavedPlayerPosition::FreePosition(const glm::vec3& saved) const {
  // Near a free floor the player stays where he was: a wall that he stands in pushes him out onto the floor.
  const auto isNear = [&](const NewBuildFullValue& floor) {
    const glm::vec3 apart = glm::abs(saved - floor.Value->Position);
    return apart.x < 0.75f && apart.z < 0.75f;
  };
  if (saved.x == 0 && saved.z == 0 && IsFree(kFirstSteps)) return kFirstSteps;
  glm::vec3 free = saved;
  if (!IsFree(saved)) {
    auto floors = _dove.GetFreeWaterConstructions();
    std::erase_if(floors, [](const NewBuildFullValue& each) { return each.Type != Floor; });
    if (floors.empty())
      free = FindPlaceForPlayer();
    else if (std::none_of(floors.begin(), floors.end(), isNear))
      free = floors[0].Value->Position + kUp;
  }
  return free.x == 0 && free.z == 0 ? kMiddleOfTheDove : free;
}

}  // namespace game::save
