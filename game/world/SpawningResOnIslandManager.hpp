// What can be gathered on the island that the player visits.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

class SpawningResOnIslandManager {
 public:
  /// The player tapped it.
  void PressOnAnyMarker(engine::Object&) { engine::NotBuilt("gathering on islands"); }
};

}  // namespace game::world
