#include "game/world/IslandsGenerator.hpp"

#include <glm/geometric.hpp>

namespace game::world {

IslandsGenerator::IslandsGenerator() {
  _player.Changed.Listen(this, &IslandsGenerator::OnPlayer);
  engine::Bound<construction::BuildNow>().Listen(this, &IslandsGenerator::OnBuild);
}

void IslandsGenerator::OnPlayer(const core::PlayerPosition& position) {
  if (position.State() == core::PositionType::InMove) DestroyAllIslands();
  if (position.State() == core::PositionType::Anchor) CreateIslandsForAnchor(position.Dove.Point.Id);
}

void IslandsGenerator::OnBuild(engine::Object&, const construction::NewBuildValue& built) {
  if (built.Uid != "Radar") return;
  _isIslandVisible = true;
  UpdateMarkers();
}

void IslandsGenerator::UpdateMarkers() {
  if (!_isIslandVisible) return;
  for (const auto& island : _islandManagers) island->MarkerOn();
}

void IslandsGenerator::CreateIslandsForAnchor(int anchor) {
  const std::vector<core::Index> islands = _islandsSystem.GetIslandsFromAnchor(anchor);
  const auto isHere = [&](const auto& island) {
    return std::ranges::find(islands, island->GetModel().Index) != islands.end();
  };
  if (!_islandManagers.empty() && std::ranges::all_of(_islandManagers, isHere)) return;
  DestroyAllIslands();
  for (const core::Index& island : islands) CreateIsland(island);
  UpdateMarkers();
}

void IslandsGenerator::DestroyAllIslands() {
  for (const auto& island : std::exchange(_islandManagers, {})) island->DestroyIsland();
}

IslandManager* IslandsGenerator::GetIsland(const core::Index& island) const {
  const auto found = std::ranges::find_if(_islandManagers,
                                          [&](const auto& each) { return each->GetModel().Index == island; });
  return found == _islandManagers.end() ? nullptr : found->get();
}

void IslandsGenerator::StartIsland(const glm::vec3& position) {
  const auto found = std::ranges::find_if(
      _islandManagers, [&](const auto& each) { return each->Island().Position() == position; });
  if (found != _islandManagers.end()) (*found)->OnIslandClick();
}

void IslandsGenerator::CreateIsland(const core::Index& island) {
  auto made = _fabric.CreateIsland(island);
  Shift(made->Island());
  _islandManagers.push_back(std::move(made));
}

/// Moves the island away from others that lie in the same direction.
void IslandsGenerator::Shift(engine::Object& island) const {
  constexpr float kApart = 100, kFarther = 300;
  for (const auto& other : _islandManagers) {
    const glm::vec3 place = island.Position();
    if (glm::distance(place, other->Island().Position()) >= kApart) continue;
    island.SetPosition(place +
                       glm::vec3(std::copysign(kFarther, place.x), 0, std::copysign(kFarther, place.z)));
  }
}

}  // namespace game::world
