// Keeps where the player is on the map. Everybody reads it as the shared value "PlayerPosition".
#pragma once

#include <optional>

#include "game/core/Observable.hpp"
#include "game/map/PlayerPosition.hpp"
#include "game/save/DataService.hpp"

namespace game::map {

class PlayerPositionManager {
 public:
  PlayerPositionManager(core::ObserverManager& observerManager, save::IDataService& dataService);

  const map::PlayerPosition& PlayerPosition();
  PositionType GetState() { return PlayerPosition().State(); }
  bool IsPlayerOnDove() { return GetState() == PositionType::Anchor; }

  void Load();
  void Save();
  /// Back to the first anchor.
  void Clear();
  /// Shows the player and the dove on the map.
  void InitMap();

  bool InBunker = false;

 private:
  save::IDataService& _dataService;
  const std::string _saveKey;
  core::ObservableRef<PositionType> _state;
  std::optional<map::PlayerPosition> _position;
};

}  // namespace game::map
