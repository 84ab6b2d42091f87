#pragma once

#include "game/map/AvailablePlacesManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::map {

/// What islands ask of the map.
class JourneyManager : public engine::IInitializable {
 public:
  /// Who has left everything behind begins again beside the dove.
  void Initialize() override;

  bool IsIslandAvailable(const core::Index& island);
  void VisitIsland(const core::Index& island);

 private:
  AvailablePlacesManager& _places = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  const save::GameDataSaver& _story = engine::Bound();
};

}  // namespace game::map
