#pragma once

#include "game/map/MultiBots.hpp"
#include "game/map/PathInformer.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/story/RequiredItems.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/IslandCheckConditions.hpp"
#include "game/world/IslandTables.hpp"

namespace game::map {

struct MapWindowValue;

/// Asks the player about a journey, or tells what is missing for it.
class MapSwimWindows {
 public:
  using OnSwim = std::function<void(bool isSpeedUp)>;

  /// Opens the window for a journey from where the player is. Between anchors the dove sails without a
  /// window. `onSwim` is called when the journey begins.
  void OpenWindow(PathOwner owner, const core::MapPoint& goal, const OnSwim& onSwim) {
    OpenWindow(owner, _position.PlayerPosition().Kelvar.Point, goal, onSwim);
  }
  void OpenWindow(PathOwner owner, const core::MapPoint& start, const core::MapPoint& goal,
                  const OnSwim& onSwim);

 private:
  void OpenIsland(const core::Index& island, const MapWindowValue& journey, const ui::Action& onHome);
  void TellWhatIsMissing(int island);  // of what the story asks for on the island
  void OpenDove(int enemyAnchor, const MapWindowValue& journey);

  PathInformer& _pathInformer = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  MultiBotGenerator& _multiBotGenerator = engine::Bound();
  CreatePath& _createPath = engine::Bound();
  const world::Islands& _islands = engine::Bound();
  world::IslandCheckConditions& _conditions = engine::Bound();
  const story::RequiredItemFinder& _requiredItems = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::map
