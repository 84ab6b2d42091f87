#include "game/world/ResOnIsland.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(ResOnIslandComponentMarker)

}  // namespace game::world
