// The layouts of strangers' doves.
#pragma once

#include "game/construction/BuilderJson.hpp"

namespace game::construction {

/// The layout of this dove. During the lessons it is always that of the first dove. A plain dove stands in
/// for a layout that is missing or damaged.
BuilderJson GetStrangersDove(int level, int index);
/// Whether the stranger of this dove always attacks. Strangers of other doves may also flee, or come later.
bool IsBotAlwaysActive(int level, int index);

}  // namespace game::construction
