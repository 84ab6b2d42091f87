#pragma once

#include <string>

namespace game::startup {

/// A text in the system's language, for the time before the player's own language is known.
std::string StartText(const std::string& name);

}  // namespace game::startup
