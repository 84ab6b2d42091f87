#include "game/world/EnvironmentModel.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(IslandPoints)
COMPONENT(EnvironmentModel)
COMPONENT(IslandDropComponent)

}  // namespace game::world
