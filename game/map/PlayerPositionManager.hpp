// Keeps where the player and the home dove are on the map. The player's place is also in the shared values
// "PlayerPosition" and "PlayerPositionMapPoint".
#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Index.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/SharedValues.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/map/PathwaySignals.hpp"

namespace game::map {

class PlayerPositionManager {
 public:
  PlayerPositionManager();

  const core::PlayerPosition& PlayerPosition();
  core::PositionType GetState() { return PlayerPosition().State(); }
  bool IsPlayerOnDove() { return GetState() == core::PositionType::Anchor; }
  int GetAnchor() { return PlayerPosition().Dove.Point.Id; }  // where the dove lies, or goes
  /// The player has arrived somewhere by sea, and has yet to step ashore or aboard.
  bool IsInBoat() const { return _isInBoat && !core::SaveSwitches::SandboxEnabled; }
  bool IsAshore(int island);
  bool IsAtHome() { return IsPlayerOnDove() && !IsInBoat(); }

  void Load();
  void Save();
  /// Puts the dove and the player back at the first anchor.
  void Clear();
  /// Fires `Changed` with the player's place.
  void InitMap() { Changed.Fire(PlayerPosition()); }

  // These save the new place and fire `Changed`, except where noted.
  void StandToAnchor(int anchor);                // moves the dove, too
  void MoveToIsland(const core::Index& island);  // the player is on the way to the island
  void VisitIsland(const core::Index& island);
  void VisitRemoteDove(int enemyAnchor);
  void BackToDove();
  void SetInBunker(bool inBunker);  // without `Changed`, because the place on the map stays the same

  engine::Signal<const core::PlayerPosition&> Changed;
  bool InBunker = false;
  const std::string& SaveKey() const { return _saveKey; }

 private:
  static constexpr const char* kBoatKey = "map.has.arrived";

  void OnPathCreated(PathOwner owner, core::MapPoint finish) { Set(owner, {finish, true}); }
  void OnPathDone(PathOwner owner, core::MapPoint finish) { Set(owner, {finish, false}, true); }
  void Set(PathOwner owner, const core::MovableMapThing& place, bool isInBoat = false);

  core::IDataService& _dataService = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  const std::string _saveKey;
  core::ObservableRef<core::PositionType> _state;
  core::ObservableRef<core::MapPoint> _point;
  std::optional<core::PlayerPosition> _position;
  bool _isInBoat = _dataService.GetBool(kBoatKey);
};

}  // namespace game::map
