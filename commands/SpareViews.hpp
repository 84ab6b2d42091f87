// Views, or states of views, that the game has but never shows by itself. Filled with examples.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Object;
}

/// The names of the running scene's spare views, each with a function that shows the view.
std::vector<std::pair<std::string, std::function<engine::Object&()>>> SpareViews();
