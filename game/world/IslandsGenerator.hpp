// The islands around the anchor where the home dove lies.
#pragma once

#include "game/construction/NewBuild.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/world/IslandsFabric.hpp"

namespace game::world {

class IslandsGenerator : public engine::IInitializable {
 public:
  IslandsGenerator();
  void Initialize() override { OnPlayer(_player.PlayerPosition()); }

  /// Makes the islands around this anchor in place of any others. Does nothing if they exist already.
  void CreateIslandsForAnchor(int anchor);
  /// Islands that are made later have other enemies and other trash.
  void DestroyAllIslands();
  /// Null for islands that don't lie around the dove's anchor.
  IslandManager* GetIsland(const core::Index& island) const;
  /// Offers to sail to the island that lies exactly at `position`, if there is one.
  void StartIsland(const glm::vec3& position);
  /// Marks the islands that are open by now, if the dove has a radar.
  void UpdateMarkers();

 private:
  void OnPlayer(const core::PlayerPosition& position);
  void OnBuild(engine::Object&, const construction::NewBuildValue& built);
  void CreateIsland(const core::Index& island);
  void Shift(engine::Object& island) const;

  map::PlayerPositionManager& _player = engine::Bound();
  IslandsFabric& _fabric = engine::Bound();
  const map::IslandsSystem& _islandsSystem = engine::Bound();
  std::vector<engine::Owned<IslandManager>> _islandManagers;
  bool _isIslandVisible = false;  // the dove has a radar, which shows the islands
};

}  // namespace game::world
