// Where ropes and lines begin, in the first-person arms.
#pragma once

#include "engine/scene/Component.hpp"

namespace game::player {

class HandTag : public engine::Component {};        // of the hook's rope
class FishingRodTag : public engine::Component {};  // at the tip of the rod

}  // namespace game::player
