// Looks whether a player can read and press everything in a window.
#pragma once

#include <string>
#include <vector>

namespace engine {
class Object;
}

/// What cannot be: texts without room, things beyond the screen or on top of each other.
std::vector<std::string> Troubles(const engine::Object& window);
