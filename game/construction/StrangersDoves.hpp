// The doves of strangers, as they were built.
#pragma once

#include "game/construction/BuilderJson.hpp"

namespace game::construction {

/// Always the first one during the tutorial. A plain one stands in for a layout that is missing or torn.
BuilderJson GetStrangersDove(int level, int index);
/// On some doves only the bot is awake.
bool IsOnlyBotAwake(int level, int index);

}  // namespace game::construction
