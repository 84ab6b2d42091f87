// Keeps where the player is on the map. Everybody reads it as the shared value "PlayerPosition".
#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"

namespace game::map {

class PlayerPositionManager {
 public:
  PlayerPositionManager();

  const core::PlayerPosition& PlayerPosition();
  core::PositionType GetState() { return PlayerPosition().State(); }
  bool IsPlayerOnDove() { return GetState() == core::PositionType::Anchor; }

  void Load();
  void Save();
  /// Back to the first anchor.
  void Clear();
  /// Shows the player and the dove on the map.
  void InitMap();

  bool InBunker = false;

 private:
  core::IDataService& _dataService = engine::Bound();
  const std::string _saveKey;
  core::ObservableRef<core::PositionType> _state;
  std::optional<core::PlayerPosition> _position;
};

}  // namespace game::map
