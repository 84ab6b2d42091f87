// Checks that a player can read and press everything in a window.
#pragma once

#include <string>
#include <vector>

namespace engine {
class Object;
}

/// One line for each fault: texts without room, buttons too small for a finger, and things that reach beyond
/// the screen or lie on each other.
std::vector<std::string> FindLayoutFaults(const engine::Object& window);
