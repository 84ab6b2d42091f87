#pragma once

#include "engine/container/Signal.hpp"

namespace game::story {

struct GoHomeDove : engine::Signal<> {};  // the player wants to leave the island

}  // namespace game::story
