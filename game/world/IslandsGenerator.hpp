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

  /// Those of this anchor and no others. When they are there already, they stay as they are.
  void CreateIslandsForAnchor(int anchor);
  /// The next ones have other enemies and other trash.
  void DestroyAllIslands();
  /// None while the dove lies elsewhere.
  IslandManager* GetIsland(const core::Index& island) const;
  /// Offers to sail to the island that lies exactly there, if there is one.
  void StartIsland(const glm::vec3& position);
  /// For islands that may have opened.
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
  bool _isIslandVisible = false;  // a radar shows where they are
};

}  // namespace game::world
