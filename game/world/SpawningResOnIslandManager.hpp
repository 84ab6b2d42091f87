// What can be gathered on the island that the player visits.
#pragma once

#include "engine/base/Log.hpp"
#include "game/world/EnvironmentModel.hpp"
#include "game/world/IslandModel.hpp"

namespace game::world {

class SpawningResOnIslandManager {
 public:
  void Create(const IslandModel&, const EnvironmentModel&) { engine::NotBuilt("gathering on islands"); }
  void CreateTrees(const IslandModel&, const EnvironmentModel&, const glm::vec3& /*center*/) {}
  void Destroy() {}
  /// The player tapped it.
  void PressOnAnyMarker(engine::Object&) { engine::NotBuilt("gathering on islands"); }
};

}  // namespace game::world
