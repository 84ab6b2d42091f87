// Where the player and the home dove are on the map of the ocean.
#pragma once

#include "engine/base/Fields.hpp"

namespace game::core {

enum class MapPointType { Island, EnemyAnchor, PlayerAnchor };
NAMES(MapPointType, Island, EnemyAnchor, PlayerAnchor)

struct MapPoint {
  MapPointType Type = MapPointType::Island;
  int Id = 0;  // of the island, of the strangers' dove or of the home anchor
  bool operator==(const MapPoint&) const = default;
  FIELDS(MapPoint, Type, Id)
};

enum class PositionType {
  Anchor,  // on the home dove
  Island,
  InMove,
  EnemyAnchor
};
NAMES(PositionType, Anchor, Island, InMove, EnemyAnchor)
/// On an island, or on a strangers' dove.
constexpr bool IsOnIsland(PositionType place) {
  return place == PositionType::Island || place == PositionType::EnemyAnchor;
}

struct MovableMapThing {
  MapPoint Point;  // while the thing moves: its destination
  bool InMove = false;
  bool operator==(const MovableMapThing&) const = default;
  FIELDS(MovableMapThing, Point, InMove)
};

struct PlayerPosition {
  MovableMapThing Kelvar;  // the player
  MovableMapThing Dove;
  FIELDS(PlayerPosition, Kelvar, Dove)

  static PlayerPosition First() {
    const MovableMapThing home{{MapPointType::PlayerAnchor, 1}};
    return {home, home};
  }
  PositionType State() const {
    if (Kelvar.InMove) return PositionType::InMove;
    if (Kelvar.Point.Type == MapPointType::EnemyAnchor) return PositionType::EnemyAnchor;
    return Kelvar.Point.Type == MapPointType::Island ? PositionType::Island : PositionType::Anchor;
  }
};

}  // namespace game::core
