#pragma once

#include <string>

namespace game::leaderboards {

/// Cuts a name so that it fits on a board: one line of 21 letters at most.
std::string CutName(const std::string& name);

}  // namespace game::leaderboards
