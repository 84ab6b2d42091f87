// The doves of strangers, as they were built.
#pragma once

#include "game/construction/BuilderJson.hpp"

namespace game::construction {

/// Always the first one during the tutorial. A plain one stands in for a layout that is missing or torn.
BuilderJson GetStrangersDove(int level, int index);
/// Whether the stranger who lives there is always at home and never runs away.
bool IsBotOnlyActive(int level, int index);

}  // namespace game::construction
