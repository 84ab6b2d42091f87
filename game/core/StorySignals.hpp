#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::core {

struct GoHomeDove : engine::Signal<> {};                    // the player wants to leave the island
struct BunkerStart : engine::Signal<bool, std::string> {};  // true when the player goes in; which bunker

}  // namespace game::core
