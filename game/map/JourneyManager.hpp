#pragma once

#include "game/map/AvailablePlacesManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::map {

struct StartPlace;

/// Tells whether an island is open, and notes on the map that the player visits it.
class JourneyManager : public engine::IInitializable {
 public:
  /// Puts the player back on the dove after a respawn of the type `OneWay`.
  void Initialize() override;

  core::PositionType GetPlayerPosition() { return _position.GetState(); }
  std::vector<int> GetAvailableAnchors() { return _places.Places().GetAvailableAnchors(); }
  bool IsIslandAvailable(const core::Index& island);
  const PlaceIndex* GetAvailableIsland(const core::Index& island) { return _places.GetIsland(island); }
  void MoveToIsland(const core::Index& island) { _position.MoveToIsland(island); }
  void VisitIsland(const core::Index& island);
  /// Sets the player ashore on the island, if it is open and known.
  void TryVisitIsland(const core::Index& island);

 private:
  AvailablePlacesManager& _places = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  const save::GameDataSaver& _story = engine::Bound();
  StartPlace& _startPlace = engine::Bound();
};

}  // namespace game::map
