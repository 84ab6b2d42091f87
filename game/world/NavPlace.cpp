#include "game/world/NavPlace.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(NavPlace)

}  // namespace game::world
