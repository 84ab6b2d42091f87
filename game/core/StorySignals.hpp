#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::core {

struct GoHomeDove : engine::Signal<> {};                    // the player wants to leave the island
struct BunkerStart : engine::Signal<bool, std::string> {};  // goes in or comes out, of which bunker

}  // namespace game::core
