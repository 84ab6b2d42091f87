// What the game has, but shows nowhere by itself, with something to show.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Object;
}

/// Their names, and how to show them.
std::vector<std::pair<std::string, std::function<engine::Object&()>>> SpareViews();
