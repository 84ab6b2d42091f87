#pragma once

#include <string>

namespace game::startup {

/// A text of the system's language, for when there is no game yet that knows the player's own.
std::string StartText(const std::string& name);

}  // namespace game::startup
