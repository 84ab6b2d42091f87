// Makes an island with random enemies and trash, in the direction from the dove in which the map shows it.
#pragma once

#include "game/map/IslandsSystem.hpp"
#include "game/world/IslandManager.hpp"

namespace game::world {

class IslandsFabric {
 public:
  static constexpr float MAX_DISTANCE = 500;  // metres from the dove

  engine::Owned<IslandManager> CreateIsland(const core::Index& island);
  /// `MAX_DISTANCE` metres from the dove, in the direction that the map shows.
  glm::vec3 GetPosition(const core::Index& island) const;

 private:
  engine::Container& _di = engine::Bound();
  const map::IslandsSystem& _islandsSystem = engine::Bound();
  const Islands& _islands = engine::Bound();
  const EnemiesOnIslands& _enemiesOnIslands = engine::Bound();
  const Trashes& _trashes = engine::Bound();
  engine::Ref<engine::Object> _parent;  // the object "Islands"
};

}  // namespace game::world
