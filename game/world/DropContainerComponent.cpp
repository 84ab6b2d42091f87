#include "game/world/DropContainerComponent.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(DropContainerComponent)

}  // namespace game::world
