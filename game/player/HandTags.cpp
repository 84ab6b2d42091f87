#include "game/player/HandTags.hpp"

#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(HandTag)
COMPONENT(FishingRodTag)

}  // namespace game::player
