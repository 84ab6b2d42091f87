#include "game/player/Movement.hpp"

#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(Movement)

}  // namespace game::player
