#include "game/map/JourneyManager.hpp"

#include "game/map/PlaceStarter.hpp"

namespace game::map {

void JourneyManager::Initialize() {
  _places.Load();
  const save::PlayerJson* const player = _players.GetPlayerJson();
  if (player && player->RespawnType == save::RespawnType::OneWay)
    _position.StandToAnchor(_position.GetAnchor());
}

bool JourneyManager::IsIslandAvailable(const core::Index& island) {
  return _places.IslandIsOpen(island) && _islandsSystem.GetModelIsland(island).IsKnown(_story);
}

void JourneyManager::VisitIsland(const core::Index& island) {
  _places.VisitIsland(island);
  _position.VisitIsland(island);
}

void JourneyManager::TryVisitIsland(const core::Index& island) {
  if (IsIslandAvailable(island)) _startPlace.Fire({core::MapPointType::Island, island.Island}, nullptr);
}

}  // namespace game::map
